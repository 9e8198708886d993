using System.Numerics;
using Moxa.Engine.Space;

namespace Moxa.Engine.Navigation;

/// <summary>Walks its object to a destination, round all obstacles.</summary>
public sealed class NavAgent : Component
{
    /// <summary>Agents step aside to pass each other at this distance, if there is room.</summary>
    private const float Room = 0.9f;
    /// <summary>How early agents step aside for each other, in seconds, and the largest part of their speed that goes sideways.</summary>
    private const float Foresight = 1, MostAside = 0.7f;
    /// <summary>Within this distance of its next corner, an agent steps aside less and less.</summary>
    private const float Corner = 0.3f;

    private readonly List<Vector3> _corners = [];
    private int _next;

    /// <summary>Units a second.</summary>
    [SceneField] public float Speed { get; set; } = 1;
    [SceneField] public float Acceleration { get; set; } = 4;
    /// <summary>Degrees a second.</summary>
    [SceneField] public float TurningSpeed { get; set; } = 360;
    [SceneField] public float StoppingDistance { get; set; }

    /// <summary>False while the agent is disabled, or if it was enabled too far from any ground.</summary>
    public bool IsOnGround { get; private set; }
    /// <summary>While this is set, the agent keeps its path but doesn't move.</summary>
    public bool IsStopped { get; set; }
    /// <summary>Whether a destination was given and the path to it isn't known yet.</summary>
    public bool IsPathPending { get; private set; }
    /// <summary>Whether the path leads to the destination. An agent that finds no path stays where it is.</summary>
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
        var aside = StepAside(position, direction);
        Transform.Rotation = Motion.TurnTowards(Transform.Rotation, Angles.LookRotation(direction + aside), TurningSpeed * seconds);
        var speed = Motion.MoveTowards(Velocity.Length(), WantedSpeed(position, direction), Acceleration * seconds);

        var moved = Motion.MoveTowards(position, _corners[_next] with { Y = position.Y }, speed * seconds);
        if (World.Navigation.IsFree(moved + aside * (speed * seconds))) moved += aside * (speed * seconds);
        if (!IsOnWay(moved) && IsOnWay(position))
        {
            // Find a new path: something was built across this one, or the agent has stepped aside, and now a soft obstacle lies between it
            // and its next corner.
            IsPathPending = true;
            return;
        }
        Velocity = direction * speed;
        Transform.Position = World.Navigation.IsOpen(moved) ? moved with { Y = World.Navigation.LevelAt(moved) } : moved;
    }

    /// <summary>Whether the agent may be at a place: inside a soft obstacle only if its path leads through the obstacle.</summary>
    private bool IsOnWay(Vector3 place) =>
        World.Navigation.IsFree(place) || World.Navigation.IsOpen(place) && !World.Navigation.IsFree(_corners[_next]);

    /// <summary>The speed to aim for, which is lower in a sharp turn, before a turn and before the end of the path.</summary>
    private float WantedSpeed(Vector3 position, Vector3 direction)
    {
        var speed = MathF.Min(SpeedAlong(direction, Transform.Forward), Braking(RemainingDistance, 0.05f));
        if (_next + 1 == _corners.Count || Distance(_corners[_next], _corners[_next + 1]) < 0.001f) return speed;
        var after = Vector3.Normalize((_corners[_next + 1] - _corners[_next]) with { Y = 0 });
        return MathF.Min(speed, Braking(Distance(position, _corners[_next]), SpeedAlong(after, direction)));
    }

    private float SpeedAlong(Vector3 direction, Vector3 facing) => Speed * Math.Clamp(Vector3.Dot(facing, direction), 0.1f, 1);

    /// <summary>The highest speed from which an agent can slow down to another speed within this distance.</summary>
    private float Braking(float distance, float to) => MathF.Sqrt(to * to + 2 * Acceleration * distance);

    /// <summary>
    /// Steps aside for an agent that would come too near: to the side with more room, or to the right if both sides have the same.
    /// </summary>
    private Vector3 StepAside(Vector3 position, Vector3 direction)
    {
        var speed = MathF.Max(Velocity.Length(), 0.1f);
        var right = Vector3.Cross(Vector3.UnitY, direction);
        var aside = 0f;
        foreach (var other in World.Active<NavAgent>())
        {
            if (other == this) continue;
            var way = other.Transform.Position - position;
            var closing = direction * speed - other.Velocity;
            var moment = Vector3.Dot(way, closing) / closing.LengthSquared();       // when the two agents are nearest to each other
            if (!(moment is > 0 and < Foresight)) continue;
            var miss = way - closing * moment;
            var needed = (Room - miss.Length()) / (moment * speed);
            if (needed > MathF.Abs(aside)) aside = Vector3.Dot(miss, right) > 0.01f ? -needed : needed;
        }
        // Agents aren't pushed away from their next corner: two with the same corner would circle around it for ever.
        return right * Math.Clamp(aside, -MostAside, MostAside) * MathF.Min(1, Distance(position, _corners[_next]) / Corner);
    }

    private static float Distance(Vector3 a, Vector3 b) => Vector2.Distance(new(a.X, a.Z), new(b.X, b.Z));
}
