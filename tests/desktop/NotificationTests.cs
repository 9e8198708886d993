/*
 * Checks DesktopNotification against a D-Bus of the test's own, so the real desktop isn't
 * involved. The test starts a dbus-daemon, takes the address from its output and puts
 * NotificationService there in the desktop's place. The notification calls that service, which
 * records the calls in a channel and answers with the id 7, while Click sends a signal the other
 * way.
 */
using System.Diagnostics;
using System.Threading.Channels;
using Moxa.Desktop;
using Tmds.DBus.Protocol;

namespace DesktopTests;

public sealed class NotificationTests
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    /// <summary>
    /// No address, an address where nothing listens, and text that is no address: each time Shown
    /// completes with null and doesn't throw.
    /// </summary>
    [Theory, InlineData(null), InlineData("unix:path=/nowhere/bus"), InlineData("nonsense")]
    public async Task Without_a_bus_nothing_is_shown_and_nothing_fails(string? bus)
    {
        using var notification = new DesktopNotification(bus, "It’s standing!", "The barn is finished.", () => { });
        Assert.Null(await notification.Shown);
    }

    [Fact]
    public async Task The_desktop_shows_a_notification_tells_of_a_click_and_takes_it_away_again()
    {
        Assert.SkipUnless(File.Exists("/usr/bin/dbus-daemon"), "This machine has no D-Bus.");
        var stop = TestContext.Current.CancellationToken;
        using var daemon =
            Process.Start(new ProcessStartInfo("dbus-daemon", "--session --print-address") { RedirectStandardOutput = true })!;
        // Disposing a Process doesn't end it, so the daemon has to be killed even when an
        // assertion fails or the test is skipped.
        try
        {
            var bus = await daemon.StandardOutput.ReadLineAsync(stop);
            Assert.SkipWhen(bus is null, "D-Bus serves no user without a name, as containers have them.");
            using var connection = new DBusConnection(bus);
            await connection.ConnectAsync();
            var desktop = new NotificationService();
            // The handler is there before the name is taken, so no call to that name can find the
            // connection without it.
            connection.AddMethodHandler(desktop);
            await connection.RequestNameAsync("org.freedesktop.Notifications");

            var clicked = new TaskCompletionSource();
            var notification = new DesktopNotification(bus, "It’s standing!", "The barn is finished.", clicked.SetResult);
            Assert.Equal(7u, await notification.Shown.WaitAsync(_patience, stop));
            // Shown gave the id 7, so 6 stands for some other notification. SetResult works only
            // once, so the callback may run for just one of these two signals.
            NotificationService.Click(connection, 6);
            NotificationService.Click(connection, 7);
            await clicked.Task.WaitAsync(_patience, stop);
            notification.Dispose();
            // The channel is never completed, so reading has to end after the two expected calls,
            // or at the timeout.
            var calls = await desktop.Calls.Reader.ReadAllAsync(stop).Take(2).ToListAsync(stop).AsTask().WaitAsync(_patience, stop);
            Assert.Equal(["Moxa (CatLucky.png): It’s standing! The barn is finished. [default]", "close 7"], calls);
        }
        finally { daemon.Kill(); }
    }

    private sealed class NotificationService : IPathMethodHandler
    {
        public Channel<string> Calls { get; } = Channel.CreateUnbounded<string>();
        public string Path => "/org/freedesktop/Notifications";
        public bool HandlesChildPaths => false;

        public static void Click(DBusConnection connection, uint id)
        {
            using var writer = connection.GetMessageWriter();
            writer.WriteSignalHeader(null, "/org/freedesktop/Notifications", "org.freedesktop.Notifications", "ActionInvoked", "us");
            writer.WriteUInt32(id);
            writer.WriteString("default");
            connection.TrySendMessage(writer.CreateMessage());
        }

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var body = context.Request.GetBodyReader();
            if (context.Request.MemberAsString == "Notify")
            {
                // The reader only moves forward, so the values have to be read in the order in
                // which they were sent, including the number that isn't used.
                var (application, _, icon) = (body.ReadString(), body.ReadUInt32(), System.IO.Path.GetFileName(body.ReadString()));
                var (title, text, actions) = (body.ReadString(), body.ReadString(), body.ReadArrayOfString());
                Calls.Writer.TryWrite($"{application} ({icon}): {title} {text} [{actions[0]}]");
            }
            else Calls.Writer.TryWrite($"close {body.ReadUInt32()}");
            using var reply = context.CreateReplyWriter("u");
            reply.WriteUInt32(7);
            context.Reply(reply.CreateMessage());
            return default;
        }
    }
}
