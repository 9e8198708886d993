using Moxa.Content.Source;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>
/// A board that can't be generated would block all hunts, because the next board only comes when this one has been played.
/// </summary>
public sealed class HuntsCanBeLaidOut : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        var design = contents.Design;
        if (design.All<ThConfigModel>().FirstOrDefault() is not { } hunts) return [];
        var levels = hunts.One(nameof(ThConfigModel.StartLevel))?.Chain(nameof(ThLevelConfigModel.Next)).ToList() ?? [];
        var (lessons, ring) = (hunts.Lessons(), hunts.Waves(nameof(ThConfigModel.BaseWave)));
        return Order(hunts, lessons, ring)
            .Concat(Limits(hunts))
            .Concat(levels.SelectMany(level => Level(design, level)))
            .Concat(lessons.Concat(ring).SelectMany(wave => Team(wave).Concat(Boards(wave, levels))))
            .Distinct();
    }

    private static IEnumerable<Problem> Order(Record hunts, List<Record> lessons, List<Record> ring)
    {
        if (!ring.IsRing()) yield return hunts.Wrong("the last wave has to lead back to BaseWave.");
        if (lessons is [.., var last] && last.One(nameof(ThWaveConfigModel.Next)) != ring.FirstOrDefault())
            yield return last.Wrong("it is the last lesson, so its Next has to be BaseWave.");
    }

    private static IEnumerable<Problem> Limits(Record hunts)
    {
        if (hunts.Number(nameof(ThConfigModel.MaxTargetsPerWave)) < 1 || hunts.Number(nameof(ThConfigModel.MaxModsPerWave)) < 1)
            yield return hunts.Wrong("MaxTargetsPerWave and MaxModsPerWave have to be above 0.");
        if (hunts.Number(nameof(ThConfigModel.EasyEnergyThreshold)) >= hunts.Number(nameof(ThConfigModel.HardEnergyThreshold)))
            yield return hunts.Wrong("EasyEnergyThreshold has to be below HardEnergyThreshold.");
    }

    private static IEnumerable<Problem> Level(Design design, Record level)
    {
        if (level.Many("_modTypeModels").Count == 0 || level.Many("_targetTypeModels").Count == 0)
            yield return level.Wrong("it needs targets and scenery to choose from.");
        // A team of one new cat needs enough energy for any tile, or it could get stuck.
        var least = design.LeastEnergy();
        var tile = level.Number(nameof(ThLevelConfigModel.TileEnergy)) + level.Number(nameof(ThLevelConfigModel.ModEnergy));
        if (tile > least) yield return level.Wrong($"a tile with scenery takes {tile} energy, and a new cat has {least}.");
    }

    private static IEnumerable<Problem> Team(Record wave)
    {
        if (wave.Number(nameof(ThWaveConfigModel.GroupSize)) < 1)
            yield return wave.Wrong("its GroupSize, the places in the team, has to be above 0.");
    }

    /// <summary>The problems of all boards that the levels can choose for a wave.</summary>
    private static IEnumerable<Problem> Boards(Record wave, List<Record> levels) =>
        from level in levels
        from scenery in level.Many("_modTypeModels").Select(type => Board.SceneryOf(wave, type)).OfType<Record>()
        from target in level.Many("_targetTypeModels").Select(type => Board.TargetOf(wave, type)).OfType<Record>()
        let board = new Board(wave, scenery)
        from problem in board.Problems().Concat(Targets(board, target))
        select problem;

    private static IEnumerable<Problem> Targets(Board board, Record target)
    {
        var amount = target.Number(nameof(ThFindItemDifficultyModel.Amount));
        var hidden = target.Number(nameof(ThFindItemDifficultyModel.HiddenAmount));
        var least = board.Wave.Is<ThTutorialWaveConfigModel>() && board.Wave.Items("_guarantee").Count > 0 ? 2 : 1;
        if (amount < least || hidden < 0 || hidden > amount)
            yield return target.Wrong($"{board.Wave} needs {least} targets or more, and no more hidden ones than there are.");
        else if (!HasRoom(board, amount, hidden))
            yield return board.Wave.Wrong($"with {board.Scenery}, some of its {amount} targets find no tile.");
        if (!target.One(nameof(ThFindItemDifficultyModel.Target)).Is(ItemCategory.ExpansionUnlock))
            yield return target.Wrong($"its Target has to be of the kind {ItemCategory.ExpansionUnlock}: hunts open the town.");
    }

    /// <summary>
    /// Whether all targets find a tile. Hidden targets belong on tiles with scenery, and open ones on tiles without. If there are too few
    /// tiles of the rarer kind, the remaining targets go to the other kind.
    /// </summary>
    private static bool HasRoom(Board board, long amount, long hidden) => board.Obstacles < board.Free
        ? amount - Math.Min(hidden, board.Obstacles) <= board.Free
        : amount - Math.Min(amount - hidden, board.Free) <= board.Obstacles;
}
