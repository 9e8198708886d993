using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Main;

/// <summary>Marks a part of the HUD. Popups in the town move out of its way, towards the middle of the screen.</summary>
public sealed class HudObstacle : UiComponent
{
    /// <summary>How many times all obstacles are checked, because one may push a popup into the next.</summary>
    private const int Rounds = 3;

    private CanvasGroup? _group;

    private bool IsSeen => _group is not { Alpha: 0 };

    private Rect Bounds => new(ToCanvas(Rect.Rect.Min), ToCanvas(Rect.Rect.Max));

    /// <summary>Moves a place until a rectangle around it is clear of the HUD. The rectangle is given relative to the place.</summary>
    /// <param name="place">In canvas units from the middle of the screen.</param>
    public static Vector2 KeepClear(World world, Vector2 place, Rect rect)
    {
        for (var round = 0; round < Rounds; round++)
        {
            var before = place;
            foreach (var obstacle in world.Active<HudObstacle>())
                if (obstacle.IsSeen) place += WayOut(new(place + rect.Min, place + rect.Max), obstacle.Bounds);
            if (place == before) break;
        }
        return place;
    }

    protected override void OnStarted() => _group = Object.InParents<CanvasGroup>();

    /// <summary>
    /// Returns the shortest horizontal or vertical move that takes a rectangle out of an obstacle, towards the middle of the screen.
    /// </summary>
    internal static Vector2 WayOut(Rect rect, Rect obstacle)
    {
        if (!rect.Overlaps(obstacle)) return Vector2.Zero;
        var way = new Vector2(
            obstacle.Center.X < 0 ? obstacle.Max.X - rect.Min.X : obstacle.Min.X - rect.Max.X,
            obstacle.Center.Y < 0 ? obstacle.Max.Y - rect.Min.Y : obstacle.Min.Y - rect.Max.Y);
        return MathF.Abs(way.X) < MathF.Abs(way.Y) ? way with { Y = 0 } : way with { X = 0 };
    }

    private Vector2 ToCanvas(Vector2 corner)
    {
        var point = Rect.ToWorld(new(corner, 0));
        return new(point.X, point.Y);
    }
}
