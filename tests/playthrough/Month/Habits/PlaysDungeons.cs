namespace PlaythroughTests.Habits;

/// <summary>Plays the dungeon when its energy is full.</summary>
public sealed class PlaysDungeons(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.IsDungeonLampFull()
        ? new("enter the dungeon", () => Hand.Click("ArchDangeBTN") && SetOut(Choices.FittestDiggers(Area.ThDungeon.WaveConfig.GroupSize)))
        : null;
}
