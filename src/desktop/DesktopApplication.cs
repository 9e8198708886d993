using Moxa.Engine;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>Clipboard and notifications of the desktop.</summary>
public sealed class DesktopApplication : Application
{
    public override string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }

    public override IDisposable? Notify(string title, string body) =>
        OperatingSystem.IsLinux()
            ? new DesktopNotification(Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS"), title, body)
            : null;
}
