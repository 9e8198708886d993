using Shared.GameArea;
using Shared.Player;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Boards;

/// <summary>
/// Every board that the design data allows: for hunts each level and wave with each choice of scenery and targets, and all rooms of the
/// dungeon.
/// </summary>
public sealed class BoardBook(GameAreaState town)
{
    private readonly ThConfigModel _digs = town.Config.ThConfigModel;

    public IEnumerable<BoardPlan> Plans => Hunts.Concat(Maps);

    /// <param name="wave">The name of a wave, or for a hunt the wave's number.</param>
    /// <param name="level">The number of the hunt's level. Ignored for dungeon rooms.</param>
    public BoardPlan? Find(string wave, string level) =>
        Hunts.FirstOrDefault(plan => $"{plan.Level.Index}" == level && (plan.Wave.Name == wave || $"{plan.Wave.Index}" == wave))
        ?? Maps.FirstOrDefault(plan => plan.Wave.Name == wave);

    /// <summary>
    /// The energy of the weakest team: that of a single new cat, or the dungeon's own energy, which doesn't depend on the cats.
    /// </summary>
    public long EnergyFor(BoardPlan plan) =>
        plan is DungeonBoardPlan dungeon ? dungeon.Config.Energy : town.Config.Cats.Min(cat => cat.Rarity.StartLevel.MaxEnergy);

    private IEnumerable<ThBoardPlan> Hunts =>
        from level in Chain(_digs.StartLevel, level => level.Next)
        from wave in Chain(_digs.StartWave, wave => wave.Next)
        from modType in level.ModTypeModels
        from targetType in level.TargetTypeModels
        select town.TreasureHunting.BoardPlan with
        {
            Level = level,
            Wave = wave,
            ModType = modType,
            TargetType = targetType,
            GamesPlayed = wave == _digs.StartWave ? 0 : 1,
            HasWarehouse = true,
        };

    private IEnumerable<BoardPlan> Maps =>
        from wave in Chain(town.Config.DungeonConfigModel.StartWave, wave => wave.Next)
        select town.ThDungeon.BoardPlan with
        {
            Wave = wave,
            Token = town.Config.DungeonConfigModel.GetCurrentToken(town.CurrentTime, town.CurrentTime),
        };

    /// <summary>The boards of a new town with this design data.</summary>
    public static BoardBook Of(Contents contents) =>
        new(new PlayerContext(contents.Load(), null, null, DateTime.UnixEpoch).Player.GameArea);

    /// <summary>Returns each element once, because the last one of some chains leads back to an earlier one.</summary>
    private static IEnumerable<T> Chain<T>(T first, Func<T, T?> next) where T : class
    {
        var seen = new HashSet<T>();
        for (T? link = first; link is not null && seen.Add(link); link = next(link)) yield return link;
    }
}
