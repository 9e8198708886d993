using Shared.GameArea.Area;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>Wick teaches digging tile by tile, and what he says only comes out right on this board.</summary>
public sealed class FirstHuntsAreLessons : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.All<ThConfigModel>().FirstOrDefault() is not { } hunts || contents.Design.Game is not { } game) yield break;
        if (hunts.One(nameof(ThConfigModel.StartWave)) is not { } first || hunts.One(nameof(ThConfigModel.StartLevel)) is not { } level) yield break;
        var lessons = first.Chain(nameof(ThWaveConfigModel.Next)).TakeWhile(wave => wave.Is<ThTutorialWaveConfigModel>()).ToList();
        if (lessons.Count != 3) { yield return first.Wrong($"the story begins with 3 lessons, not {lessons.Count}."); yield break; }

        if (level.Many("_modTypeModels") is not [var props] || level.Many("_targetTypeModels") is not [var targets]) { yield return level.Wrong("during the lessons there is one kind of scenery and one of targets, so that nothing is drawn."); yield break; }
        if (level.Number(nameof(ThLevelConfigModel.OtherTilesCoinsPercentage)) != 50) yield return level.Wrong("OtherTilesCoinsPercentage has to be 50: tile 5 holds coins, and tile 6 none.");

        var energy = contents.Design.All<CatLevelData>().Min(cat => cat.Number(nameof(CatLevelData.MaxEnergy)));
        var moons = new List<long>();
        foreach (var wave in lessons)
        {
            if (Board.Difficulty(props, wave.Number(nameof(ThWaveConfigModel.ModDifficulty))) is not { } scenery) continue;
            if (Board.Difficulty(targets, wave.Number(nameof(ThWaveConfigModel.TargetDifficulty))) is not { } target) continue;
            var board = new Board(wave, scenery);
            moons.Add(target.Number(nameof(ThFindItemDifficultyModel.Amount)));
            var whole = (board.Tiles - 1) * level.Number(nameof(ThLevelConfigModel.TileEnergy)) + board.Obstacles * level.Number(nameof(ThLevelConfigModel.ModEnergy));
            if (whole > energy) yield return wave.Wrong($"the whole board takes {whole} energy, and a new cat has {energy}: nobody waits during a lesson.");
            if (wave == first && (board.Width, board.Height, board.Tiles, board.Obstacles, board.BoosterParts, moons[0], target.Number(nameof(ThFindItemDifficultyModel.HiddenAmount))) != (4, 3, 12, 0, 0, 2, 0))
                yield return wave.Wrong("the first board needs 4 x 3 tiles, 2 open targets and nothing else.");
            if (wave != first && !wave.Items("_guarantee").CallACat(contents.Design))
                yield return wave.Wrong("it has to guarantee all tokens of a cat.");
        }

        // The first fog lifts after the first hunt, the second one only after the third: the scenes between them wait for that.
        var fogs = game.Many("_expansions").Select(place => place.Number(nameof(ExpansionData.UnlockAmount))).ToList();
        if (moons.Count == 3 && fogs.Count > 2 && (fogs[0] > moons[0] || fogs[1] <= moons[1] || fogs[1] > moons[1] + moons[2]))
            yield return game.Many("_expansions")[0].Wrong($"with {string.Join(", ", moons)} targets in the lessons, the first place has to open after the first one and the second after the third.");
    }
}
