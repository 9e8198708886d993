using System.Numerics;
using System.Runtime.CompilerServices;
using ClientTests;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace PlaythroughTests;

/// <summary>
/// The mouse of a simulated player. Each move waits a moment for its target, and returns false if the target can't be reached: a new level
/// or the story may come between any two clicks.
/// </summary>
public sealed class Hand(TestTown town)
{
    /// <summary>Seconds between two looks at the screen. Long frames make a month a matter of minutes.</summary>
    private const float Glance = 0.2f;
    private const float DoubleClickTime = 0.6f;

    /// <summary>What the last move that failed was waiting for.</summary>
    public string Missed { get; set; } = "";

    private World World => town.World;
    private Vector2 Screen => World.Screen.Size;

    public void Blink()
    {
        World.Step(Glance);
        town.Run();
    }

    public bool Wait(Func<bool> isSo, double seconds = 4, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        for (var end = World.Clock.Time + seconds; World.Clock.Time < end; Blink())
            if (isSo()) return true;
        Missed = what;
        return false;
    }

    public bool Click(string path) => Click(() => town.Find(path), path);

    /// <summary>Clicks on the first active component that fits, or on the button with the given name inside it.</summary>
    public bool Click<T>(Func<T, bool> isMeant, string? button = null) where T : Component => Click(() =>
    {
        foreach (var part in World.Active<T>())
            if (isMeant(part)) return part.Object.AllInChildren<RectTransform>().Find(rect => button is null || rect.Object.Name == button);
        return null;
    }, $"{typeof(T).Name} {button}");

    /// <summary>Looks at something that stands in the town or on the board, and clicks where the pointer meets it.</summary>
    public bool Click(SceneObject target) =>
        Wait(() => target.IsAlive && LookAt(target.Transform.Position) && Click(PixelOn(target)), what: target.Name);

    /// <summary>Clicks at once, without waiting for the target to stand still.</summary>
    public bool Snatch(RectTransform target) => Click(town.ClickablePoint(target));

    /// <summary>Holds the mouse down on a building until it can be moved.</summary>
    public bool Lift(SceneObject building) =>
        Wait(() => LookAt(building.Transform.Position) && Click(PixelOn(building), hold: 1.5), what: building.Name);

    /// <summary>
    /// Clicks on a place of the land. If the building that is being placed or its buttons cover it, the building is moved aside instead.
    /// </summary>
    public void ClickLand(Vector3 place)
    {
        LookAt(place, part: 0.3f);
        var hit = World.Pointers.HitTest(PixelOf(place)).Object;
        var isCovered = hit?.Transform is RectTransform || hit == town.View.EditableBuilding?.Object;
        Click(isCovered ? FindLand(reach: 3) : PixelOf(place));
        town.Pass(DoubleClickTime);
    }

    /// <summary>Drags the land until a place is in the middle part of the screen, or the camera goes no further.</summary>
    /// <returns>Whether the place is in sight.</returns>
    public bool LookAt(Vector3 place, float part = 0.5f)
    {
        for (var drag = 0; drag < 12; drag++)
        {
            if (!Wait(() => town.Game.Cameras.MainCameraState != CameraState.Transition)) return false;
            if (IsInMiddle(PixelOf(place), part)) return true;
            var before = CameraManager.CameraTargetGround();
            // Go 15 units at a time, because a place far away may lie behind the camera and have no pixel.
            var way = Vector2.Clamp(Screen / 2 - PixelOf(before + Shorten(place - before, 15)), -Screen / 4, Screen / 4);
            var grip = FindLand() ?? Screen / 2;
            town.DragPixel(grip, grip + way, hold: 0.3);
            UntilCameraRests();
            if (Vector3.Distance(before, CameraManager.CameraTargetGround()) < 0.5f) break;
        }
        return IsInMiddle(PixelOf(place), part: 1);
    }

    /// <summary>Clicks on bare land, which deselects a building.</summary>
    public void ClickBeside()
    {
        Click(FindLand(reach: 3));
        town.Pass(DoubleClickTime);
    }

    private static Vector2 PixelOf(Vector3 place) => CameraManager.MainCamera!.PointOnScreen(place);

    private bool Click(Func<RectTransform?> find, string what)
    {
        Vector2? before = null;
        return Wait(() =>
        {
            if (find() is not { } target || target.Object.InParents<Popup>() is { IsOpened: false }) return false;
            target.Object.Parent?.InParents<ScrollRect>()?.Show(target);
            var (last, now) = (before, before = town.ClickablePoint(target));
            return (now - last)?.Length() < 15 && Click(now);
        }, what: what);
    }

    private bool Click(Vector2? pixel, double hold = 0)
    {
        if (pixel is null || !IsInMiddle(pixel.Value, part: 1)) return false;
        town.ClickPixel(pixel.Value, hold);
        return true;
    }

    private void UntilCameraRests()
    {
        var last = new Vector3(float.MaxValue);
        Wait(() => Vector3.Distance(last, last = CameraManager.CameraTargetGround()) < 0.1f, seconds: 2);
    }

    /// <param name="reach">
    /// How far from the middle of the screen to search, in tenths of its size. Of the pixels on bare land, the farthest is chosen.
    /// </param>
    private Vector2? FindLand(int reach = 2) =>
        (from y in Enumerable.Range(-reach, 2 * reach + 1)
         from x in Enumerable.Range(-reach, 2 * reach + 1)
         orderby x * x + y * y descending
         select (Vector2?)(Screen / 2 + Screen * new Vector2(x, y) / 10)).FirstOrDefault(pixel => IsLand(pixel!.Value));

    /// <summary>Whether a click there hits neither a button nor anything else that reacts to a click or a drag.</summary>
    private bool IsLand(Vector2 pixel) =>
        World.Pointers.HitTest(pixel).Object is not { } hit
        || (hit.Transform is not RectTransform && hit.InParents<InteractionBase>() is null);

    private Vector2? PixelOn(SceneObject target) =>
        (from height in (float[])[0.5f, 0, 1, 1.5f, 2, 3, 4, 5, 6]
         from side in (float[])[0, -1, 1, -2, 2]
         let pixel = PixelOf(target.Transform.Position + Vector3.UnitY * height + CameraManager.MainCamera!.Transform.Right * side)
         where IsInMiddle(pixel, part: 1) && World.Pointers.HitTest(pixel).Object is { } hit && (hit == target || hit.IsChildOf(target))
         select (Vector2?)pixel).FirstOrDefault();

    private static Vector3 Shorten(Vector3 way, float length) => way * Math.Min(1, length / way.Length());

    private bool IsInMiddle(Vector2 pixel, float part) => Vector2.LessThanAll(Vector2.Abs(pixel - Screen / 2), Screen * part / 2);
}
