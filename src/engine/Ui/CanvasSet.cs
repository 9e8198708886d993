using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui.Text;
using Util;

namespace Moxa.Engine.Ui;

/// <summary>
/// All canvases of a world and the window they share. Canvas space has its zero in the window's middle, y grows upwards, and the window is
/// 1080 units high. A window narrower than 4:3 has more units in height instead, so that no screen is cut off at the sides.
/// </summary>
public sealed class CanvasSet
{
    private const float Height = 1080, LeastWidth = 1440;

    private readonly World _world;
    private readonly Painter _painter;
    private readonly List<Canvas> _ordered = [];

    internal CanvasSet(World world)
    {
        _world = world;
        _painter = new(Picture);
        world.Resources.Register(".png", (name, path) =>
        {
            var sprite = Sprite.Read(name, path);
            if (!sprite.Texture.IsLarge) world.Graphics?.Prepare(sprite.Texture);
            return sprite;
        });
        world.On(Stage.Layout, Arrange);
    }

    /// <summary>Raised for every button that is clicked, before the button's own handlers run.</summary>
    public event Action<Button>? ButtonPressed;

    /// <summary>The size of the window in pixels.</summary>
    public Vector2 WindowSize => _world.Screen.Size;

    /// <summary>Pixels per canvas unit.</summary>
    public float Scale => Math.Min(WindowSize.Y / Height, WindowSize.X / LeastWidth);

    /// <summary>The window in canvas units.</summary>
    public Vector2 Size => WindowSize / Scale;

    public Theme Theme => field ??= new(_world.Resources);
    public GlyphAtlas Glyphs { get; } = new();

    /// <summary>The triangles of the last <see cref="Draw"/>.</summary>
    public UiDrawList Picture { get; } = new();

    private Matrix3x2 ToWindow => new(Scale, 0, 0, Scale, WindowSize.X / 2, WindowSize.Y / 2);

    /// <summary>Converts a point from canvas space to pixels, counted from the window's lower left corner.</summary>
    public Vector2 ToPixels(Vector3 point) => Vector2.Transform(new Vector2(point.X, point.Y), ToWindow);
    public Vector3 FromPixels(Vector2 pixel) => new((pixel - WindowSize / 2) / Scale, 0);

    /// <summary>The point of an object's own space that lies under a pixel.</summary>
    public Vector2 FromPixels(Vector2 pixel, RectTransform space)
    {
        var point = space.ToLocal(FromPixels(pixel));
        return new(point.X, point.Y);
    }

    /// <summary>Draws all canvases as they are now into <see cref="Picture"/>.</summary>
    public void Draw()
    {
        Picture.Clear();
        Glyphs.TidyUp();
        _painter.PixelsPerUnit = Scale;
        _painter.Now = Window;
        foreach (var canvas in InOrder()) canvas.Draw(_painter, ToWindow);
    }

    internal void TellOfPress(Button button) => ButtonPressed.TryInvoke(button);

    /// <summary>Drawing and hit tests of every canvas begin with this: the scale to pixels, and the window as the clip.</summary>
    internal Place Window => new(ToWindow, 1, new(Vector2.Zero, WindowSize), true);

    private void Arrange()
    {
        foreach (var canvas in _world.Active<Canvas>())
        {
            canvas.Rect.SetSize(Size);
            if (canvas.IsLayoutStale) Layout.Arrange(canvas.Rect);
            canvas.IsLayoutStale = false;
        }
    }

    private List<Canvas> InOrder()
    {
        _ordered.Clear();
        foreach (var canvas in _world.Active<Canvas>()) _ordered.AddInOrder(canvas, static c => c.Order);
        return _ordered;
    }
}
