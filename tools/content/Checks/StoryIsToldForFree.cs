using Moxa.Content.Playing;

namespace Moxa.Content.Checks;

/// <summary>Every chapter can be reached, and in good time, by players who never buy anything. There is always a next task.</summary>
public sealed class StoryIsToldForFree : PlayersCheck
{
    private const int Days = 40;
    private static readonly TimeSpan _patience = TimeSpan.FromDays(4);

    protected override string? Complaint(SimulatedPlayer player)
    {
        _ = new Month(player, Days);
        var untold = player.Town.Area.Quests.Count(quest => quest is { IsQuestGroup: true, IsStoryQuest: true, IsCollected: false });
        var pause = player.Diary.LongestPause;
        return untold > 0 ? $"{untold} chapters weren't told after {Days} days."
            : pause > _patience ? $"no task could be done for {pause.TotalDays:0.#} days, {_patience.TotalDays} at most are fine."
            : null;
    }
}
