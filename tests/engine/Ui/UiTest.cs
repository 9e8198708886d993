using System.Numerics;
using System.Text;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

/// <summary>A window of 1920 x 1080 with an empty canvas, and a mouse.</summary>
public abstract class UiTest : WorldTest
{
    protected UiTest()
    {
        World.Input.Source = Hand;
        Canvas = World.Create<RectTransform>("Canvas");
        Canvas.Add<Canvas>();
        Loader = new(World, typeof(UiTest).Assembly);
        Frame();
    }

    protected ScriptedInput Hand { get; } = new();
    protected SceneObject Canvas { get; }
    protected SceneLoader Loader { get; }

    /// <summary>Loads the XML into the canvas, and runs a frame so that it is laid out.</summary>
    protected SceneObject Load(string xml)
    {
        var made = Loader.Create(File($"<widget>{xml}</widget>"), Canvas);
        Frame();
        return made;
    }

    protected static SceneFile File(string xml) => new("test.xml", new MemoryStream(Encoding.UTF8.GetBytes(xml)));

    protected static RectTransform Find(SceneObject root, string name) =>
        root.AllInChildren<RectTransform>(inactive: true).First(r => r.Object.Name == name);

    /// <summary>The rectangle in canvas units from the window's upper left corner: left, top, width, height.</summary>
    protected string Area(RectTransform rect)
    {
        var corner = rect.ToWorld(new(rect.Rect.Min.X, rect.Rect.Max.Y, 0));
        return FormattableString.Invariant(
            $"{corner.X + World.Canvases.Size.X / 2:0.#} {World.Canvases.Size.Y / 2 - corner.Y:0.#} {rect.Size.X:0.#} {rect.Size.Y:0.#}");
    }

    protected void PointAt(RectTransform target)
    {
        Hand.Pointer = World.Canvases.ToPixels(target.ToWorld(new(target.Rect.Center, 0)));
        Frame();
    }

    protected void Click(RectTransform target)
    {
        PointAt(target);
        Hand.Press();
        Frame();
        Hand.Release();
        Frame();
    }

    protected void Drag(RectTransform target, Vector2 way)
    {
        PointAt(target);
        Hand.Press();
        Frame();
        for (var step = 0; step < 10; step++)
        {
            Hand.Pointer += way / 10;
            Frame();
        }
        Hand.Release();
        Frame();
    }
}
