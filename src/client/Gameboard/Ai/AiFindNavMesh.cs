using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Space;

namespace Game.Gameboard.Ai;

/// <summary>Moves the cat straight to a place, through everything in its way.</summary>
public abstract class AiMoveToFreePosition : AiAction
{
    /// <summary>Degrees a frame.</summary>
    private const float TurnSpeed = 6;

    private bool _isMoving;

    protected Vector3 TargetPosition { get; private set; }
    protected Transform MovingTransform => Core.Cat.Transform;
    protected abstract float Speed { get; }

    protected abstract bool GetPosition(out Vector3 position);
    protected abstract bool IsTargetReached(Vector3 position);

    protected override void Initialize()
    {
        if (IsTargetReached(MovingTransform.Position))
        {
            Stopping = true;
            return;
        }
        _isMoving = false;
        Animator.Trigger(IdleTrigger);
        HandleUpdate(0);
    }

    protected override bool HandleUpdate(float dt)
    {
        if (!_isMoving)
        {
            if (!GetPosition(out var position)) return true;
            TargetPosition = position;
            Animator.ResetTrigger(IdleTrigger);
            Animator.Trigger(MoveTrigger);
            _isMoving = true;
        }
        if (IsTargetReached(MovingTransform.Position)) Stopping = true;
        else
        {
            MovingTransform.Position = Motion.MoveTowards(MovingTransform.Position, TargetPosition, Speed * dt);
            MovingTransform.SmoothLookAt(TargetPosition, TurnSpeed);
        }
        return true;
    }

    protected override void HandleFinish() => Animator.ResetTrigger(MoveTrigger);
}

/// <summary>Brings a cat back to where it can walk, however far that is: out of its door, or from under a new building.</summary>
public sealed class AiFindNavMesh : AiMoveToFreePosition
{
    private const float StartSearchNavMeshRadius = 0.1f;
    private const int Attempts = 5;

    private float _searchRadius;

    protected override float Speed => Core.WalkSpeed;

    protected override void Initialize()
    {
        _searchRadius = StartSearchNavMeshRadius;
        // Disable the agent until the cat has arrived: an agent looks for ground only once, in the moment in which it is enabled.
        Agent.Enabled = false;
        base.Initialize();
    }

    protected override bool GetPosition(out Vector3 position)
    {
        for (var i = 0; i < Attempts; i++, _searchRadius *= 2)
            if (MovingTransform.FindNavMeshPosition(out position, _searchRadius)) return true;
        position = MovingTransform.Position;
        return false;
    }

    protected override bool IsTargetReached(Vector3 position) => position == TargetPosition;

    protected override void HandleFinish()
    {
        Agent.Enabled = true;
        base.HandleFinish();
    }
}
