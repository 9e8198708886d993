using Moxa.Engine;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>The program as its window knows it.</summary>
public sealed class DesktopApplication : Application
{
    public override string Clipboard
    {
        get => Raylib.GetClipboardText_();
        set => Raylib.SetClipboardText(value);
    }
}
