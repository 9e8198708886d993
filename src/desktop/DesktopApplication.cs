using Moxa.Engine;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>The desktop's services for the game: the clipboard, notifications, and bringing the window back to the front.</summary>
public sealed class DesktopApplication : Application
{
    public override string Clipboard
    {
        // The library returns null if the clipboard is empty or holds a picture.
        get => Raylib.GetClipboardText_() ?? "";
        set
        {
            HasCopied = true;
            Raylib.SetClipboardText(value);
        }
    }

    /// <summary>Whether the game has ever put a text into the clipboard.</summary>
    internal static bool HasCopied { get; private set; }

    public override bool CanNotify => OperatingSystem.IsLinux() && SessionBus is { Length: > 0 };

    private static string? SessionBus => Environment.GetEnvironmentVariable("DBUS_SESSION_BUS_ADDRESS");

    public override IDisposable? Notify(string title, string body, Action clicked) =>
        CanNotify ? new DesktopNotification(SessionBus, title, body, clicked) : null;

    public override void ShowWindow()
    {
        Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }
}
