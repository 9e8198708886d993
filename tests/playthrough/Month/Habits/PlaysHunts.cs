using Game.UI.TreasureHunting;

namespace PlaythroughTests.Habits;

/// <summary>Goes on hunts with the cats that have the most energy, as long as they have some.</summary>
public sealed class PlaysHunts(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() =>
        Choices.HuntingTeam() is { } team ? new("hunt", () => Hand.Click<ThButton>(_ => true) && SetOut(team)) : null;
}
