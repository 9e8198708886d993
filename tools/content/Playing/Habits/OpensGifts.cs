using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.WorldMap;

namespace Moxa.Content.Playing.Habits;

/// <summary>Takes the applause, what lies in the town, and the town hall's glints of the morning.</summary>
public sealed class OpensGifts(Keeper keeper) : Habit(keeper)
{
    public override bool Do()
    {
        if (Area.CanLevelUp() && Keeper.Spend(Tap)) Town.Do(new GameAreaState.LevelUp());
        else if (Area.Area.AreaRewards is [var gift, ..] && Keeper.Spend(Tap)) Town.Do(new AreaReward.Collect(gift.Id));
        else if (Area.Buildings.TownHall is { State.IsRuins: false } hall && hall.GetSpecialization<SpecializationTownHall>() is { HasReward: true } && Keeper.Spend(Tap)) Town.Do(new SpecializationTownHall.CollectDailyReward());
        else return false;
        return true;
    }
}
