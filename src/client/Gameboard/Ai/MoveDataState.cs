using System.Numerics;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;

namespace Game.Gameboard.Ai;

/// <summary>How fast something moves, and its speeds for walking and running, in units a second.</summary>
public interface IMoveDataState
{
    Vector3 Velocity { get; }
    float WalkSpeed { get; }
    float RunSpeed { get; }
}

/// <summary>The velocity of a navigation agent.</summary>
public sealed class NavAgentMoveDataStateAdapter(NavAgent agent, float walkSpeed, float runSpeed) : IMoveDataState
{
    public Vector3 Velocity => agent.Velocity;
    public float WalkSpeed => walkSpeed;
    public float RunSpeed => runSpeed;
}

/// <summary>Reports a speed that is set from outside, in the direction in which the object looks.</summary>
public sealed class AIMovementAnimatorUpdaterAdapter : Component, IMoveDataState
{
    private AIMovementAnimatorUpdater _aiMovementAnimatorUpdater = null!;

    [SceneField] public float Speed { get; set; }
    [SceneField] public float WalkSpeed { get; set; }
    [SceneField] public float RunSpeed { get; set; }
    public Vector3 Velocity => Transform.Forward * Speed;

    protected override void OnCreated() => _aiMovementAnimatorUpdater = new(Object.Get<Animator>()!, this);
    protected override void OnDestroyed() => _aiMovementAnimatorUpdater.Stop();
}

/// <summary>Sets the animator's speed and turn, so that the legs keep step with the body.</summary>
public sealed class AIMovementAnimatorUpdater
{
    private const string SpeedName = "MoveSpeed";
    private const string AccelerationName = "Acceleration";
    private const string AngularSpeedName = "MoveAngle";
    private const string GroundSpeedName = "GroundSpeed";

    /// <summary>How much the smoothed velocity and the angle (in degrees) may change per second.</summary>
    private const float Inertia = 1, AngularInertia = 450;
    /// <summary>The animator's value for running; 0 is standing and 1 is walking.</summary>
    private const float RunValue = 5;

    private readonly Animator _animator;
    private readonly IMoveDataState _moveDataState;
    private Vector3 _lastSpeedVector, _lastPosition;
    private float _lastAngularValue;

    public AIMovementAnimatorUpdater(Animator animator, IMoveDataState moveDataState)
    {
        (_animator, _moveDataState) = (animator, moveDataState);
        Start();
    }

    /// <summary>Positive while the body speeds up, and negative while it slows down.</summary>
    public float Acceleration => _moveDataState.Velocity.Length() - _lastSpeedVector.Length();

    public void Start()
    {
        GameManager.Instance.FrameUpdate += Update;
        (_lastSpeedVector, _lastAngularValue, _lastPosition) = (_moveDataState.Velocity, 0, _animator.Transform.Position);
    }

    public void Stop()
    {
        GameManager.Instance?.FrameUpdate -= Update;
    }

    private void Update()
    {
        var velocity = _moveDataState.Velocity;
        _animator.Set(SpeedName, SpeedValue(velocity.Length(), _moveDataState.WalkSpeed, _moveDataState.RunSpeed));
        _animator.Set(AngularSpeedName, _lastAngularValue);
        _animator.Set(AccelerationName, Acceleration);

        var seconds = _animator.World.Clock.Delta;
        // The distance covered counts, too, so that no foot slides when something other than the agent moves the cat.
        var position = _animator.Transform.Position;
        _animator.Set(GroundSpeedName, MathF.Max(Vector3.Distance(position, _lastPosition) / seconds, velocity.Length()));
        _lastPosition = position;
        _lastAngularValue = Motion.MoveTowards(_lastAngularValue, Angle(_animator.Transform.Forward, velocity), AngularInertia * seconds);
        _lastSpeedVector = Motion.MoveTowards(_lastSpeedVector, velocity, Inertia * seconds);
    }

    private static float SpeedValue(float speed, float walk, float run) =>
        MathF.Max(speed < walk ? speed / walk : (speed - walk) / (run - walk) * (RunValue - 1) + 1, 0);

    /// <summary>Degrees between where the body looks and where it goes; negative when it goes backwards.</summary>
    private static float Angle(Vector3 forward, Vector3 velocity)
    {
        if (velocity == Vector3.Zero) return 0;
        var dot = Vector3.Dot(forward, Vector3.Normalize(velocity));
        return MathF.CopySign(float.RadiansToDegrees(MathF.Acos(Math.Clamp(dot, -1, 1))), dot);
    }
}
