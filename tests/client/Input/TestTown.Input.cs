using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;

namespace ClientTests;

public sealed partial class TestTown
{
    private readonly ScriptedInput _hand = new();
    private DateTimeOffset _lastClick;

    /// <summary>The mouse and the keys, for input that has no helper here.</summary>
    public ScriptedInput Hand => _hand;

    /// <summary>Clicks on a place of the town, or on what stands there.</summary>
    /// <param name="hold">Seconds until the mouse button is released.</param>
    public void Click(Vector3 place, double hold = 0)
    {
        var point = Camera.Main(World)!.WorldToScreen(place);
        ClickPixel(new(point.X, point.Y), hold);
    }

    /// <summary>Presses the mouse at one place of the town, moves it and lets go at another.</summary>
    public void Drag(Vector3 from, Vector3 to, int frames = 10)
    {
        var camera = Camera.Main(World)!;
        DragPixel(camera.WorldToScreen(from).AsVector2(), camera.WorldToScreen(to).AsVector2(), frames: frames);
    }

    /// <param name="hold">Seconds for which the mouse rests before its button is released. If 0, the land glides on.</param>
    /// <param name="frames">How many frames the mouse needs for its way.</param>
    public void DragPixel(Vector2 start, Vector2 end, double hold = 0, int frames = 10)
    {
        _hand.Pointer = start;
        World.Step(Frame);
        _hand.Press();
        for (var frame = 0; frame <= frames; frame++)
        {
            _hand.Pointer = Vector2.Lerp(start, end, (float)frame / frames);
            World.Step(Frame);
        }
        World.Step(Frame);
        World.Run(hold);
        _hand.Release();
        World.Step(Frame);
    }

    public void Press(Key key)
    {
        _hand.Press(key);
        World.Step(Frame);
        _hand.Release(key);
        World.Step(Frame);
    }

    /// <summary>Clicks into a text field and types.</summary>
    public void Write(string path, string text)
    {
        Click(path);
        _hand.Typed = text;
        World.Step(Frame);
        _hand.Typed = "";
    }

    /// <summary>Whether a click on this pixel would now come too soon after the last one for a button that needs a pause.</summary>
    private bool IsTooSoon(Vector2 pixel) =>
        (World.Clock.GetUtcNow() - _lastClick).TotalSeconds < 0.8 && Vector2.Distance(pixel, _hand.Pointer) < 50;

    public void ClickPixel(Vector2 pixel, double hold = 0)
    {
        _hand.Pointer = pixel;
        World.Step(Frame);
        _lastClick = World.Clock.GetUtcNow();
        _hand.Press();
        World.Step(Frame);
        World.Run(hold);
        _hand.Release();
        World.Step(Frame);
    }
}
