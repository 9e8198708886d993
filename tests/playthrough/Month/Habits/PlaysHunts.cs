using Game.UI.TreasureHunting;

namespace PlaythroughTests.Habits;

/// <summary>Sends the fittest cats through the portal as long as they are awake.</summary>
public sealed class PlaysHunts(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() =>
        Choices.HuntingTeam() is { } team ? new("hunt", () => Hand.Click<ThButton>(_ => true) && SetOut(team)) : null;
}
