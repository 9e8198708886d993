using System.Numerics;
using Moxa.Engine;

namespace Game.Gameboard.Ai;

/// <summary>Where a cat goes, and how.</summary>
public interface IMotionConfigProvider
{
    /// <summary>Units a second.</summary>
    float Speed { get; }
    int MoveType { get; }

    /// <returns>False when the position isn't known yet.</returns>
    bool GetPosition(out Vector3 targetPosition);

    /// <summary>Called when the cat is stuck on its way.</summary>
    void StuckDetected();
}

/// <summary>Walks or runs to a place, round whatever stands in the way.</summary>
public class AiMoveToNavMeshPosition : AiAction
{
    public const int Walk = 0;
    public const int Trotted = 1;
    public const int Rush = 2;

    /// <summary>Seconds between two checks of whether the cat moves, and how long it may stand still.</summary>
    private const float CheckStuckPeriod = 0.1f, DetectStuckPeriod = 1;
    /// <summary>A cat stands still if the squared distance between its positions at two checks is less than this.</summary>
    private const float Step = 0.001f;

    private Vector3 _targetPosition, _prevPosition;
    private float _detectStuckTimer, _checkStuckPeriod;
    private bool _isMoving;
    private Transform _movingTransform = null!;
    private IMotionConfigProvider? _configProvider;
    private Action? _complete;

    private string Trigger => _configProvider is { MoveType: not Walk } ? RunTrigger : MoveTrigger;
    private int AnimationIndex => _configProvider is { MoveType: Rush } ? 1 : 0;

    public void SetMotionConfigProvider(IMotionConfigProvider configProvider) => _configProvider = configProvider;
    public void SetCompleteCallback(Action? complete) => _complete = complete;

    protected override void Initialize()
    {
        if (_configProvider is null)
        {
            AiLogger.Error(new InvalidOperationException($"For action ({GetType().FullName}) is necessary Motion config provider."));
            Stopping = true;
            return;
        }
        _movingTransform = Core.Cat.Transform;
        Agent.Enabled = true;
        _isMoving = false;
        (_detectStuckTimer, _checkStuckPeriod) = (0, CheckStuckPeriod);
        Animator.Trigger(IdleTrigger);
        HandleUpdate(0);
    }

    protected override bool HandleUpdate(float dt)
    {
        if (_configProvider is null) return true;
        if (!_isMoving)
        {
            if (!_configProvider.GetPosition(out _targetPosition)) return true;
            Animator.ResetTrigger(IdleTrigger);
            (Agent.Speed, Agent.Destination, Agent.IsStopped) = (_configProvider.Speed, _targetPosition, false);
            Core.SetRandomAnimation(AnimationIndex);
            Animator.Trigger(Trigger);
            _isMoving = true;
        }
        if (IsStuck(dt))
        {
            _configProvider.StuckDetected();
            Stopping = true;
        }
        else if (Agent.IsTargetReached()) Stopping = true;
        return true;
    }

    protected override void HandleFinish()
    {
        if (Agent.IsOnGround)
        {
            Agent.ClearPath();
            Agent.IsStopped = true;
        }
        Agent.Enabled = false;
        Animator.ResetTrigger(Trigger);
        var complete = _complete;
        HandleDrop();
        complete?.Invoke();
    }

    protected override void HandleDrop() => (_configProvider, _complete) = (null, null);

    /// <summary>Adds up the time in which the cat stands still, and subtracts the time in which it moves.</summary>
    private bool IsStuck(float dt)
    {
        _checkStuckPeriod -= dt;
        if (_checkStuckPeriod <= 0)
        {
            _checkStuckPeriod += CheckStuckPeriod;
            var position = _movingTransform.Position;
            var isStanding = Vector3.DistanceSquared(position, _prevPosition) < Step;
            _detectStuckTimer = MathF.Max(_detectStuckTimer + (isStanding ? CheckStuckPeriod : -CheckStuckPeriod), 0);
            _prevPosition = position;
        }
        return _detectStuckTimer > DetectStuckPeriod;
    }
}
