using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.WorldMap;

namespace Moxa.Content.Playing.Habits;

/// <summary>Collects the reward of a new level, the gifts that lie in the town, and the daily reward of the town hall.</summary>
public sealed class OpensGifts(SimulatedPlayer player) : Habit(player)
{
    private bool HasDailyReward =>
        Area.Buildings.TownHall is { State.IsRuins: false } hall && hall.GetSpecialization<SpecializationTownHall>() is { HasReward: true };

    public override bool Do()
    {
        if (Area.CanLevelUp() && Player.Spend(Tap)) Town.Do(new GameAreaState.LevelUp());
        else if (Area.Area.AreaRewards is [var gift, ..] && Player.Spend(Tap)) Town.Do(new AreaReward.Collect(gift.Id));
        else if (HasDailyReward && Player.Spend(Tap)) Town.Do(new SpecializationTownHall.CollectDailyReward());
        else return false;
        return true;
    }
}
