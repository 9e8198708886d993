/*
 * Compares the lesson waves at the start of the hunts with what the story tells the player about
 * them. Find reads the start wave, the start level and the lessons from the hunt configuration,
 * and returns early when one of them is missing or has the wrong shape. Otherwise it pairs each
 * wave's board with its targets in a Lesson and joins the problems from three sides: the energy a
 * board costs, the layout or the guaranteed cat, and the target counts that open the first
 * expansions.
 */
using Moxa.Content.Source;
using Shared.GameArea.Area;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>
/// In the first three hunts a cat teaches digging tile by tile. The tutorial's texts describe these boards, so the boards have to match.
/// </summary>
public sealed class FirstHuntsAreLessons : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        if (design.All<ThConfigModel>().FirstOrDefault() is not { } hunts || design.Game is not { } game) return [];
        // An empty StartWave or StartLevel ends the check without a problem here, because
        // NeededFieldsAreFilled reports both.
        if (hunts.One(nameof(ThConfigModel.StartWave)) is not { } first) return [];
        if (hunts.One(nameof(ThConfigModel.StartLevel)) is not { } level) return [];
        var waves = hunts.Lessons();
        if (waves.Count != 3) return [first.Wrong($"the story begins with 3 lessons, not {waves.Count}.")];
        // The patterns match lists of exactly one entry and bind that entry, so an empty list is
        // reported just like one with two kinds.
        if (level.Many("_modTypeModels") is not [var props] || level.Many("_targetTypeModels") is not [var targets])
            return [level.Wrong("during the lessons there is one kind of scenery and one of targets, so that nothing is drawn.")];

        // A wave without matching scenery or targets drops out here. The list can then be shorter
        // than three, and Darkness, which needs three counts, stays silent.
        List<Lesson> lessons =
        [
            .. from wave in waves
               let scenery = Board.SceneryOf(wave, props)
               let target = Board.TargetOf(wave, targets)
               where scenery is not null && target is not null
               select new Lesson(new Board(wave, scenery), target),
        ];
        // Only the board of StartWave has a fixed layout. The other lessons are checked for the
        // cat that they have to guarantee.
        return lessons.SelectMany(lesson => Energy(design, level, lesson.Board))
            .Concat(lessons.SelectMany(lesson => lesson.Board.Wave == first ? FirstBoard(level, lesson) : Cat(design, lesson.Board.Wave)))
            .Concat(Darkness(game, [.. lessons.Select(lesson => lesson.Targets)]));
    }

    private static IEnumerable<Problem> Energy(Design design, Record level, Board board)
    {
        // All tiles but one are charged, and each obstacle adds its own cost. A board of 12 tiles
        // without obstacles at 5 energy a tile takes 11 * 5 = 55, and a cat with exactly 55
        // passes.
        var whole = (board.Tiles - 1) * level.Number(nameof(ThLevelConfigModel.TileEnergy))
            + board.Obstacles * level.Number(nameof(ThLevelConfigModel.ModEnergy));
        var energy = design.LeastEnergy();
        if (whole > energy)
            yield return board.Wave.Wrong(
                $"the whole board takes {whole} energy, and a new cat has {energy}: nobody waits during a lesson.");
    }

    /// <summary>
    /// The share of coins is a field of the level and the layout belongs to the wave, so the two
    /// problems point to different records and can both appear.
    /// </summary>
    private static IEnumerable<Problem> FirstBoard(Record level, Lesson lesson)
    {
        if (level.Number(nameof(ThLevelConfigModel.OtherTilesCoinsPercentage)) != 50)
            yield return level.Wrong("OtherTilesCoinsPercentage has to be 50: tile 5 holds coins, and tile 6 none.");
        if (lesson is not { Board: { Width: 4, Height: 3, Tiles: 12, Obstacles: 0, BoosterParts: 0 }, Targets: 2, Hidden: 0 })
            yield return lesson.Board.Wave.Wrong("the first board needs 4 x 3 tiles, 2 open targets and nothing else.");
    }

    private static IEnumerable<Problem> Cat(Design design, Record wave)
    {
        if (!wave.Items("_guarantee").CallACat(design)) yield return wave.Wrong("it has to guarantee all tokens of a cat.");
    }

    /// <summary>
    /// The targets of the first lesson have to be enough to unlock the first expansion, and those of all three to unlock the second, but no
    /// earlier: the story's scenes between the lessons wait for these expansions.
    /// </summary>
    private static IEnumerable<Problem> Darkness(Record game, long[] targets)
    {
        // Besides the three counts this needs at least three expansions, though only the first two
        // are compared. With fewer it reports nothing.
        if (targets is not [var one, var two, var three] || game.Many("_expansions") is not [var first, var second, _, ..]) yield break;
        var (near, next) = (first.Number(nameof(ExpansionData.UnlockAmount)), second.Number(nameof(ExpansionData.UnlockAmount)));
        // With 2, 3 and 4 targets, the first amount may be 2 at most, and the second has to lie
        // between 4 and 7: above the second lesson's 3, and within the 3 + 4 of the last two.
        if (near > one || next <= two || next > two + three)
            yield return first.Wrong($"with {one}, {two}, {three} targets in the lessons, "
                + "the first place has to open after the first one and the second after the third.");
    }

    /// <summary>
    /// Keeps a board together with the target record chosen for the same wave, so that both counts
    /// are read from the right difficulty.
    /// </summary>
    private sealed record Lesson(Board Board, Record Target)
    {
        public long Targets => Target.Number(nameof(ThFindItemDifficultyModel.Amount));
        public long Hidden => Target.Number(nameof(ThFindItemDifficultyModel.HiddenAmount));
    }
}
