/*
 * Chooses the pixel for the next random input. Next decides between the scene, the controls and
 * the whole screen, and both searches hand their candidates to Pick, which takes the first in
 * random order that yields a usable pixel. If nothing suits, any pixel on the screen will do. The
 * random numbers come from the caller's generator, so each draw here also shifts what the caller
 * draws next.
 */
using System.Numerics;
using ClientTests;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;

namespace PlaythroughTests;

/// <summary>Picks pixels at random, mostly those at which something can be pressed.</summary>
internal sealed class Aim(TestTown town, Random random)
{
    private const int MostTries = 30;

    private World World => town.World;

    public Vector2 Anywhere() => World.Screen.Size * new Vector2(random.NextSingle(), random.NextSingle());

    /// <summary>
    /// Of ten draws, 0 means anywhere, 1 to 4 the scene and then a control if the scene offers
    /// nothing, and 5 to 9 a control.
    /// </summary>
    public Vector2 Next() => random.Next(10) switch
    {
        0 => null,
        < 5 => InScene() ?? OnControl(),
        _ => OnControl(),
    } ?? Anywhere();

    public string NameAt(Vector2 pixel) => World.Pointers.HitTest(pixel).Object is { } hit ? TestTown.PathOf(hit) : "nothing";

    private Vector2? OnControl()
    {
        List<RectTransform> controls = [];
        foreach (var control in World.Active<IPointerClick>()) Add(control);
        // Controls that handle both events are already in the list, and a second entry would
        // double their chance.
        foreach (var control in World.Active<IPointerDown>()) if (control is not IPointerClick) Add(control);
        return Pick(controls, control => IsOnScreen(control.GetCenterOfRectTransformInScreenSpace()) ? town.ClickablePoint(control) : null);

        void Add(object control)
        {
            // Choose close buttons less often, because a dialog that is closed at once isn't tested.
            if (control is Component { Transform: RectTransform rect } && (!IsWayOut(rect) || random.Next(4) == 0)) controls.Add(rect);
        }
    }

    private static bool IsWayOut(RectTransform control) =>
        control.Object.Get<ModalOverlay>() is not null || control.Object.Name.Contains("Close", StringComparison.Ordinal);

    private Vector2? InScene()
    {
        if (CameraManager.MainCamera is not { } camera) return null;
        List<Transform> things = [];
        // During a board game only the selectable tiles are candidates, otherwise anything with a
        // collider.
        if (town.Board.IsGameStarted) things.AddRange(town.Board.TileMap.GroupSelectableTiles.Select(tile => tile.Transform));
        else foreach (var thing in World.Active<Collider>()) things.Add(thing.Transform);
        return Pick(things, thing =>
        {
            // Aim up to one unit above the object's origin, not always at the same point.
            var pixel = camera.PointOnScreen(thing.Position + Vector3.UnitY * random.NextSingle());
            // Skip pixels that the interface covers, as a press there wouldn't reach the scene.
            return IsOnScreen(pixel) && !UIManager.IsUiObject(World.Pointers.HitTest(pixel).Object) ? pixel : null;
        });
    }

    private Vector2? Pick<T>(List<T> targets, Func<T, Vector2?> findPixel)
    {
        var order = targets.ToArray();
        random.Shuffle(order);
        // Select is lazy, so pixels are tested only until one fits. After 30 misses, or with no
        // targets, the result is null.
        return order.Take(MostTries).Select(findPixel).FirstOrDefault(pixel => pixel is not null);
    }

    private bool IsOnScreen(Vector2 pixel) => new Rect(Vector2.Zero, World.Screen.Size).Contains(pixel);
}
