/*
 * Offers the gifts in the town first, and the town hall's daily reward only when there is no gift
 * with a box to click.
 */
using Game.Gameboard;
using Game.UI.Buildings.Indicators;
using Game.Utility;
using Shared.GameArea.Buildings;

namespace PlaythroughTests.Habits;

/// <summary>Collects the gifts that lie in the town, and the town hall's daily reward.</summary>
public sealed class OpensGifts(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose()
    {
        if (Area.Area.AreaRewards is [var gift, ..] && Town.View.OtherItemsRoot.InChildren<AreaRewardObject>() is { } box)
        {
            // The box isn't matched to the gift's id, so success is measured by a count that is
            // taken before the click.
            var count = Area.Area.AreaRewards.Count;
            return new($"open gift {gift.Id}", () => Hand.Click(box.Object) && Hand.Wait(() => Area.Area.AreaRewards.Count < count));
        }
        var hall = Area.Buildings.TownHall;
        // A missing hall, ruins and a reward that was already taken all fail this pattern, and
        // mean nothing to do.
        if (hall is not { State.IsRuins: false, Specialization: SpecializationTownHall { HasReward: true } daily }) return null;
        var roof = hall.GetObject()!.Object.GetInteractableTransform(out _);
        return new("take the daily reward", () =>
            Hand.LookAt(roof.Position) && Hand.Click<RewardIndicator>(_ => true) && Hand.Wait(() => !daily.HasReward));
    }
}
