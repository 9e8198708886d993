namespace PlaythroughTests.Habits;

/// <summary>Goes down into the dungeon when its lamp is full.</summary>
public sealed class PlaysDungeons(ClickingPlayer player) : Habit(player)
{
    public override Errand? Choose() => Choices.IsDungeonLampFull()
        ? new("enter the dungeon", () => Hand.Click("ArchDangeBTN") && SetOut(Choices.FittestDiggers(Area.ThDungeon.WaveConfig.GroupSize)))
        : null;
}
