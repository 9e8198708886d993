/*
 * Claims the reward of a full collection through the museum's list, and succeeds once the
 * collection counts as rewarded.
 */
using Game.UI.CatsUi;
using Shared.GameArea.Buildings;
using Shared.GameArea.Collections;

namespace PlaythroughTests.Habits;

/// <summary>Takes the reward of a poster whose cats are all in town.</summary>
public sealed class FillsPosters(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.FullCollection() is { } full ? new($"claim {full.Data.Name}", () => Claim(full)) : null;

    private bool Claim(Collection poster)
    {
        var museum = Area.Buildings.Museum!;
        // The row is found by the collection's index: the third one needs a name that ends in
        // "_2", and the underscore keeps "_12" from matching.
        var place = museum.GetSpecialization<SpecializationMuseum>()!.Collections.ToList().IndexOf(poster);
        return Click(museum) && Hand.Click("ActionButton")
            && Hand.Click<CollectionsItem>(row => row.Object.Name.EndsWith($"_{place}", StringComparison.Ordinal), "GoButton")
            && Hand.Click("MuseumCollectionPopup/RewardButton") && Hand.Wait(() => poster.IsRewarded);
    }
}
