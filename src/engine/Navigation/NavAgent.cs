using System.Numerics;
using Moxa.Engine.Space;

namespace Moxa.Engine.Navigation;

/// <summary>Walks its object to a destination, round all obstacles.</summary>
public sealed class NavAgent : Component
{
    /// <summary>How near somebody may come before one steps aside.</summary>
    private const float Room = 1.5f;

    private readonly List<Vector3> _corners = [];
    private int _next;

    /// <summary>Units a second.</summary>
    [SceneField] public float Speed { get; set; } = 1;
    [SceneField] public float Acceleration { get; set; } = 4;
    /// <summary>Degrees a second.</summary>
    [SceneField] public float TurningSpeed { get; set; } = 360;
    [SceneField] public float StoppingDistance { get; set; }

    /// <summary>False while it is disabled, or was enabled too far from any ground.</summary>
    public bool IsOnGround { get; private set; }
    /// <summary>Keeps its way but doesn't follow it.</summary>
    public bool IsStopped { get; set; }
    /// <summary>A destination was given and the way to it isn't known yet.</summary>
    public bool IsPathPending { get; private set; }
    /// <summary>The way leads to the destination. An agent that finds none stays where it is.</summary>
    public bool IsPathComplete { get; private set; } = true;
    public Vector3 Velocity { get; private set; }

    public Vector3 Destination
    {
        get;
        set
        {
            field = value;
            IsPathPending = IsOnGround;
        }
    }

    /// <summary>How far there is still to go, round all corners.</summary>
    public float RemainingDistance
    {
        get
        {
            var (distance, from) = (0f, Transform.Position);
            for (var i = _next; i < _corners.Count; i++) (distance, from) = (distance + Distance(from, _corners[i]), _corners[i]);
            return distance;
        }
    }

    public void ClearPath()
    {
        _corners.Clear();
        (_next, IsPathPending, Velocity) = (0, false, Vector3.Zero);
    }

    protected override void OnEnabled()
    {
        if (World.Navigation.Nearest(Transform.Position, 1) is not { } ground) return;
        Transform.Position = ground;
        IsOnGround = true;
    }

    protected override void OnDisabled()
    {
        ClearPath();
        IsOnGround = false;
    }

    internal void FindPath()
    {
        IsPathComplete = World.Navigation.FindPath(Transform.Position, Destination, _corners);
        (_next, IsPathPending) = (0, false);
    }

    internal void Advance(float seconds)
    {
        var position = Transform.Position;
        while (_next < _corners.Count && Distance(position, _corners[_next]) < 0.001f) _next++;
        if (IsStopped || _next == _corners.Count)
        {
            Velocity = Vector3.Zero;
            return;
        }

        var direction = Vector3.Normalize((_corners[_next] - position) with { Y = 0 });
        Transform.Rotation = Motion.TurnTowards(Transform.Rotation, Angles.LookRotation(direction), TurningSpeed * seconds);
        // Slower in a sharp turn and before the end, as one walks.
        var facing = Math.Clamp(Vector3.Dot(Transform.Forward, direction), 0.3f, 1);
        var braking = MathF.Sqrt(2 * Acceleration * RemainingDistance) + 0.05f;
        var speed = Motion.MoveTowards(Velocity.Length(), MathF.Min(Speed * facing, braking), Acceleration * seconds);

        var target = _corners[_next] with { Y = position.Y };
        var moved = Motion.MoveTowards(position, target, speed * seconds);
        var aside = moved + StepAside(position, direction) * (speed * seconds);
        if (World.Navigation.IsFree(aside)) moved = aside;
        if (!World.Navigation.IsFree(moved) && World.Navigation.IsFree(position))
        {
            // Something was built across the way.
            IsPathPending = true;
            return;
        }
        Velocity = direction * speed;
        Transform.Position = World.Navigation.IsFree(moved) ? moved with { Y = World.Navigation.LevelAt(moved) } : moved;
    }

    /// <summary>Who meets somebody keeps to the right, so both get by.</summary>
    private Vector3 StepAside(Vector3 position, Vector3 direction)
    {
        var right = Vector3.Cross(Vector3.UnitY, direction);
        var closest = 0f;
        foreach (var other in World.Active<NavAgent>())
        {
            var way = other.Transform.Position - position;
            if (other == this || other.Velocity == Vector3.Zero || Vector3.Dot(way, direction) <= 0) continue;
            closest = MathF.Max(closest, 1 - way.Length() / Room);
        }
        // Nobody is pushed off the corner they make for: two who want round the same one would circle it for ever.
        return right * closest * MathF.Min(1, Distance(position, _corners[_next]) / Room);
    }

    private static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));
}
