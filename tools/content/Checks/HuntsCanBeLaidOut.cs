using Moxa.Content.Source;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>A board that can't be laid out would never go away again: the next one only comes when this one has been dug.</summary>
public sealed class HuntsCanBeLaidOut : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Design.All<ThConfigModel>().FirstOrDefault() is not { } hunts) return [];
        var levels = hunts.One(nameof(ThConfigModel.StartLevel))?.Chain(nameof(ThLevelConfigModel.Next)).ToList() ?? [];
        var lessons = hunts.One(nameof(ThConfigModel.StartWave))?.Chain(nameof(ThWaveConfigModel.Next)).TakeWhile(wave => wave.Is<ThTutorialWaveConfigModel>()).ToList() ?? [];
        var ring = hunts.One(nameof(ThConfigModel.BaseWave))?.Chain(nameof(ThWaveConfigModel.Next)).ToList() ?? [];
        return Order(hunts, levels, lessons, ring)
            .Concat(levels.SelectMany(level => Energy(contents, level)))
            .Concat(from wave in lessons.Concat(ring)
                    from level in levels
                    from scenery in level.Many("_modTypeModels").Select(type => Board.Difficulty(type, wave.Number(nameof(ThWaveConfigModel.ModDifficulty)))).OfType<Record>()
                    from target in level.Many("_targetTypeModels").Select(type => Board.Difficulty(type, wave.Number(nameof(ThWaveConfigModel.TargetDifficulty)))).OfType<Record>()
                    let board = new Board(wave, scenery)
                    from problem in board.Problems().Concat(Targets(contents.Design, board, target))
                    select problem)
            .Distinct();
    }

    private static IEnumerable<Problem> Order(Record hunts, List<Record> levels, List<Record> lessons, List<Record> ring)
    {
        if (ring.Count == 0 || ring[^1].One(nameof(ThWaveConfigModel.Next)) != ring[0]) yield return hunts.Wrong("the last wave has to lead back to BaseWave.");
        if (lessons.Count > 0 && lessons[^1].One(nameof(ThWaveConfigModel.Next)) != ring.FirstOrDefault()) yield return lessons[^1].Wrong("it is the last lesson, so its Next has to be BaseWave.");
        foreach (var wave in lessons.Concat(ring).Where(wave => wave.Number(nameof(ThWaveConfigModel.GroupSize)) < 1)) yield return wave.Wrong("its GroupSize, the places in the team, has to be above 0.");
        foreach (var level in levels.Where(level => level.Many("_modTypeModels").Count == 0 || level.Many("_targetTypeModels").Count == 0)) yield return level.Wrong("it needs targets and scenery to choose from.");
        if (hunts.Number(nameof(ThConfigModel.MaxTargetsPerWave)) < 1 || hunts.Number(nameof(ThConfigModel.MaxModsPerWave)) < 1) yield return hunts.Wrong("MaxTargetsPerWave and MaxModsPerWave have to be above 0.");
        if (hunts.Number(nameof(ThConfigModel.EasyEnergyThreshold)) >= hunts.Number(nameof(ThConfigModel.HardEnergyThreshold))) yield return hunts.Wrong("EasyEnergyThreshold has to be below HardEnergyThreshold.");
    }

    /// <summary>A single tired beginner has to be able to open any tile, or the team is stuck before it.</summary>
    private static IEnumerable<Problem> Energy(Contents contents, Record level)
    {
        var least = contents.Design.All<CatLevelData>().Select(cat => cat.Number(nameof(CatLevelData.MaxEnergy))).DefaultIfEmpty(long.MaxValue).Min();
        var tile = level.Number(nameof(ThLevelConfigModel.TileEnergy)) + level.Number(nameof(ThLevelConfigModel.ModEnergy));
        if (tile > least) yield return level.Wrong($"a tile with scenery takes {tile} energy, and a new cat has {least}.");
    }

    private static IEnumerable<Problem> Targets(Design design, Board board, Record target)
    {
        var amount = target.Number(nameof(ThFindItemDifficultyModel.Amount));
        var hidden = target.Number(nameof(ThFindItemDifficultyModel.HiddenAmount));
        var least = board.Wave.Is<ThTutorialWaveConfigModel>() && board.Wave.Items("_guarantee").Count > 0 ? 2 : 1;
        if (amount < least || hidden < 0 || hidden > amount) yield return target.Wrong($"{board.Wave} needs {least} targets or more, and no more hidden ones than there are.");
        else if (board.Obstacles < board.Free ? amount - Math.Min(hidden, board.Obstacles) > board.Free : amount - Math.Min(amount - hidden, board.Free) > board.Obstacles)
            yield return board.Wave.Wrong($"with {board.Scenery}, some of its {amount} targets find no tile.");
        if (!target.One(nameof(ThFindItemDifficultyModel.Target)).Is(ItemCategory.ExpansionUnlock))
            yield return target.Wrong($"its Target has to be of the kind {ItemCategory.ExpansionUnlock}: hunts open the town.");
    }
}
