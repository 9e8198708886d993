using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>Every chapter can be reached, and in good time, by players who never buy anything.</summary>
public sealed class StoryIsToldForFree : PlayersCheck
{
    private const int Days = 40;

    protected override string? Complaint(Keeper keeper)
    {
        _ = new Month(keeper, Days);
        var untold = keeper.Town.Area.Quests.Count(quest => quest is { IsQuestGroup: true, IsStoryQuest: true, IsCollected: false });
        return untold == 0 ? null : $"{untold} chapters weren't told after {Days} days.";
    }
}
