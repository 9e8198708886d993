using System.Diagnostics;
using System.Threading.Channels;
using Moxa.Desktop;
using Tmds.DBus.Protocol;

namespace DesktopTests;

public sealed class NotificationTests
{
    private static readonly TimeSpan _patience = TimeSpan.FromSeconds(20);

    [Theory, InlineData(null), InlineData("unix:path=/nowhere/bus"), InlineData("nonsense")]
    public async Task Without_a_bus_nothing_is_shown_and_nothing_fails(string? bus)
    {
        using var notification = new DesktopNotification(bus, "It’s standing!", "The barn is finished.");
        Assert.Null(await notification.Shown);
    }

    [Fact]
    public async Task The_desktop_gets_title_and_body_and_is_told_when_to_take_them_away()
    {
        Assert.SkipUnless(File.Exists("/usr/bin/dbus-daemon"), "This machine has no D-Bus.");
        var stop = TestContext.Current.CancellationToken;
        using var daemon =
            Process.Start(new ProcessStartInfo("dbus-daemon", "--session --print-address") { RedirectStandardOutput = true })!;
        try
        {
            var bus = (await daemon.StandardOutput.ReadLineAsync(stop))!;
            using var connection = new DBusConnection(bus);
            await connection.ConnectAsync();
            var desktop = new NotificationService();
            connection.AddMethodHandler(desktop);
            await connection.RequestNameAsync("org.freedesktop.Notifications");

            var notification = new DesktopNotification(bus, "It’s standing!", "The barn is finished.");
            Assert.Equal(7u, await notification.Shown.WaitAsync(_patience, stop));
            notification.Dispose();
            var calls = await desktop.Calls.Reader.ReadAllAsync(stop).Take(2).ToListAsync(stop).AsTask().WaitAsync(_patience, stop);
            Assert.Equal(["Moxa: It’s standing! The barn is finished.", "close 7"], calls);
        }
        finally { daemon.Kill(); }
    }

    private sealed class NotificationService : IPathMethodHandler
    {
        public Channel<string> Calls { get; } = Channel.CreateUnbounded<string>();
        public string Path => "/org/freedesktop/Notifications";
        public bool HandlesChildPaths => false;

        public ValueTask HandleMethodAsync(MethodContext context)
        {
            var body = context.Request.GetBodyReader();
            if (context.Request.MemberAsString == "Notify")
            {
                var (application, _, _) = (body.ReadString(), body.ReadUInt32(), body.ReadString());
                Calls.Writer.TryWrite($"{application}: {body.ReadString()} {body.ReadString()}");
            }
            else Calls.Writer.TryWrite($"close {body.ReadUInt32()}");
            using var reply = context.CreateReplyWriter("u");
            reply.WriteUInt32(7);
            context.Reply(reply.CreateMessage());
            return default;
        }
    }
}
