using System.Numerics;
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace ClientTests;

/// <summary>
/// What is on the screen, and clicks on it. A path such as "ShopPopup/Barn/BtnBuy" names active objects, each somewhere below the one
/// before it.
/// </summary>
public sealed partial class TestTown
{
    /// <summary>In frames, and longer than any popup takes to open or close.</summary>
    private const int PatientFrames = 180;

    /// <summary>The popup of this class that is on the screen, if any.</summary>
    public T? Shown<T>() where T : Popup => Game.UI.FindOpenedPopup<T>();

    /// <summary>Runs the game until a popup of this class is completely open.</summary>
    public T UntilShown<T>() where T : Popup
    {
        Until(() => Shown<T>() is { IsOpened: true });
        return Shown<T>()!;
    }

    /// <summary>The object of a screen that a path names, if it is active.</summary>
    public RectTransform? Find(string path)
    {
        var names = path.Split('/');
        foreach (var rect in World.Active<RectTransform>())
            if (rect.Object.Name == names[^1] && IsBelow(rect.Object, names.AsSpan(..^1))) return rect;
        return null;
    }

    /// <summary>The texts of the active labels: all of them, or those at and below a path.</summary>
    public List<string> Texts(string? path = null)
    {
        List<Label> labels = [];
        if (path is null) foreach (var label in World.Active<Label>()) labels.Add(label);
        else labels = Get(path).Object.AllInChildren<Label>();
        return [.. labels.Select(label => label.Text).Where(text => text != "")];
    }

    public void Click(string path) => Click(Get(path));

    /// <summary>
    /// Clicks as a player does: scrolls to the object, and waits a moment if something covers it, or if the click would come too soon after
    /// the last one. Fails if the object stays covered.
    /// </summary>
    public void Click(RectTransform target)
    {
        for (var frame = 0; frame < PatientFrames; frame++)
        {
            target.Object.Parent?.InParents<ScrollRect>()?.Show(target);
            var before = target.GetCenterOfRectTransformInScreenSpace();
            World.Step(Frame);
            var isAtRest = Vector2.Distance(before, target.GetCenterOfRectTransformInScreenSpace()) < 1;
            var isComing = target.Object.InParents<Popup>() is { IsOpening: true };
            if (!isAtRest || isComing || ClickablePoint(target) is not { } pixel) continue;
            if (IsTooSoon(pixel)) continue;
            ClickPixel(pixel);
            return;
        }
        var cover = World.Pointers.HitTest(target.GetCenterOfRectTransformInScreenSpace()).Object;
        Assert.Fail($"{PathOf(target.Object)} can't be clicked: the pointer meets {(cover is null ? "nothing" : PathOf(cover))}.");
    }

    /// <summary>A pixel at which a click hits the object: its middle, or a point near a corner. Null if all of these are covered.</summary>
    public Vector2? ClickablePoint(RectTransform target)
    {
        foreach (var part in (ReadOnlySpan<Vector2>)[new(0.5f), new(0.1f), new(0.9f), new(0.1f, 0.9f), new(0.9f, 0.1f)])
        {
            var pixel = World.Canvases.ToPixels(target.ToWorld(new(target.Rect.Min + target.Size * part, 0)));
            if (World.Pointers.HitTest(pixel).Object is { } hit && Reaches(hit, target.Object)) return pixel;
        }
        return null;
    }

    public static string PathOf(SceneObject item) => item.Parent is { } parent ? $"{PathOf(parent)}/{item.Name}" : item.Name;

    private RectTransform Get(string path) => Find(path) ?? throw new ArgumentException($"There is no {path} on any screen.");

    /// <summary>A label or picture takes no hits itself: a click on it goes to the control around it.</summary>
    private static bool Reaches(SceneObject hit, SceneObject target) =>
        hit == target || hit.IsChildOf(target)
        || PointerEvents.FindHandler<IPointerClick>(hit) is { } control && control == PointerEvents.FindHandler<IPointerClick>(target);

    private static bool IsBelow(SceneObject item, ReadOnlySpan<string> names)
    {
        for (var above = item.Parent; above is not null && !names.IsEmpty; above = above.Parent)
            if (above.Name == names[^1]) names = names[..^1];
        return names.IsEmpty;
    }
}
