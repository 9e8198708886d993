/*
 * Checks when notifications are delivered, how often, and which one stays if several fall
 * together. The middle test follows one from a purchase to the click on it: pausing the world
 * stands for minimising the game and writes the pending notifications to a file, stepping lets
 * them come due, and TestApplication records what would be shown.
 */
using System.Globalization;
using Game.Integrations.Notifications;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.WorldMap;

namespace ClientTests;

public sealed class NotificationTests
{
    /// <summary>
    /// A time in the quiet hours moves to the next 10 o'clock and keeps its minutes, so 23:30
    /// becomes 10:30 on the following day. 22:59 and 10:00 lie just outside and stay.
    /// </summary>
    [Theory]
    [InlineData("1 23:30", "2 10:30"), InlineData("1 03:15", "1 10:15"), InlineData("1 09:59", "1 10:59")]
    [InlineData("1 22:59", "1 22:59"), InlineData("1 10:00", "1 10:00")]
    public void No_notification_is_shown_in_the_quiet_hours(string due, string delivered)
    {
        // The first digit of the text completes the day of the month.
        static DateTime Time(string text) => DateTime.Parse($"2030-05-0{text}", CultureInfo.InvariantCulture);
        Assert.Equal(Time(delivered), NotificationInfo.AvoidQuietHours(Time(due)));
    }

    [Fact]
    public void A_construction_that_ends_while_the_game_is_minimised_is_announced_once()
    {
        using var town = new TestTown();
        foreach (var gift in town.Area.Area.AreaRewards.ToList()) town.Do(new AreaReward.Collect(gift.Id));
        var house = town.Area.Config.Cats.First(cat => cat.Name == "CatLucky").House;
        town.Do(new Building.Purchase(house, new(new(26, 22), GridRotation.Rotate0)));

        town.World.Pause(true);
        var file = new DefaultSerializer(Path.Combine(town.Folder, GameNotificationsManager.DefaultFilename));
        var pending = file.Deserialize()!.Select(entry => entry.Name);
        Assert.Equal(["complete_building", "inactive_1_day", "inactive_3_day", "inactive_7_day"], pending);
        // The second step would show whether the same notification is delivered again.
        town.World.Step(600);
        town.World.Step(600);
        Assert.EndsWith("is finished. Nobody has sat on it yet.", Assert.Single(town.Machine.Notifications));

        town.Machine.Click();
        // The second click on the same notification must have no effect: the window returns once
        // and the event is sent once.
        town.Machine.Click();
        town.World.Step(0.02f);
        Assert.Equal(1, town.Machine.Returns);
        town.World.Pause(false);
        // Two days pass with the game in front, longer than the one-day reminder waits, yet no
        // reminder may be shown.
        town.World.Step((float)TimeSpan.FromDays(2).TotalSeconds);
        town.World.Pause(true);
        town.World.Pause(false);
        Assert.Single(town.Machine.Notifications);
        foreach (var name in (string[])["notification_accept", "notification_send"])
            Assert.Equal("complete_building", Assert.Single(town.Events(), sent => sent.Name == name)["notification_id"]);
    }

    [Fact]
    public void Of_two_notifications_for_the_same_time_the_more_important_one_stays()
    {
        using var world = new World();
        var manager = new GameNotificationsManager(new DesktopNotificationsPlatform(world), new DefaultSerializer("unused"));
        manager.Initialize();
        // The lowest order wins, here 1 against 3 and 5. Between equal orders the one created
        // earlier stays, so "second" is dropped.
        foreach (var (order, name) in (ReadOnlySpan<(int, string)>)[(3, "storage"), (1, "first"), (1, "second"), (5, "quest")])
            manager.CreateNotification(new(order, name, new()));
        Assert.Equal("first", Assert.Single(manager.PendingNotifications).Name);
    }
}
