using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.DebugMenus;

/// <summary>The layout of the developers' overlay, in pixels.</summary>
public sealed class DebugMenuSkin(int screenWidth, int screenHeight)
{
    public const int Padding = 16;
    public const int ScrollbarSize = 40;

    /// <summary>A screen is taken to have a notch at the top if its width, divided by its height, is less than this.</summary>
    private const float TallScreen = 0.55625f;

    public static Color HighlightCol => Color.White;
    public static Color BgCol => new(0.25f, 0.25f, 0.25f);

    public int TopOffset => (float)screenWidth / screenHeight < TallScreen ? 160 : 0;
    public int FontSize => screenWidth / 50;
    public int WindowPositionX { get; } = 10;
    public int WindowPositionY => 80 + TopOffset;
    public int WindowWidth => screenWidth - 20;
    public int WindowHeight => screenHeight - 90 - TopOffset;

    public Rect WindowRect => new(WindowPositionX, WindowPositionY, WindowWidth, WindowHeight);

    /// <summary>Highlighted items have the dark background.</summary>
    public static Color BackgroundColor(bool highlight) => highlight ? BgCol : HighlightCol;

    /// <summary>Sets the font size, padding and scroll bar width of a window's controls.</summary>
    public void Apply(SceneObject window)
    {
        // The sizes above are in pixels, but controls are measured in canvas units.
        var pixel = 1 / window.World.Canvases.Scale;
        foreach (var label in window.AllInChildren<Label>(inactive: true)) label.FontSize = FontSize * pixel;
        foreach (var bar in window.AllInChildren<ScrollBar>(inactive: true))
            foreach (var part in (ReadOnlySpan<RectTransform>)[bar.Rect, bar.Thumb]) part.SetSize(new(ScrollbarSize * pixel, part.Size.Y));
        foreach (var button in window.AllInChildren<Button>(inactive: true))
            button.Object.Get<LayoutGroup>()?.Padding =
                button is Toggle ? new(ScrollbarSize * pixel, 0, 0, ScrollbarSize * pixel) : new(Padding * pixel);
    }
}
