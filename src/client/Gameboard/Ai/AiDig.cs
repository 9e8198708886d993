/*
 * Runs one dig as a state machine that follows the animator: it sets the trigger, waits for the
 * dig state to begin, then for it to end. The base class ends the action only in a frame where
 * HandleUpdate returns true, so a stop that isn't immediate waits for the whole dig. The earth and
 * the report of the hole's place depend on animation events instead. Finishing and dropping share
 * one clean-up, because the object is pooled.
 */
using System.Numerics;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Gameboard.Ai;

/// <summary>Digs a hole, with earth flying.</summary>
public sealed class AiDig : AiAction
{
    private const string DigState = "Dig";

    private enum State { Begin, Started, Digging, Done, Forced }

    private State _state;
    private Action<Vector3>? _fixPosition;
    private SceneObject? _particles;

    /// <summary>Sets the callback that is told where the hole is.</summary>
    public void SetPositionCallback(Action<Vector3>? fixPosition) => _fixPosition = fixPosition;

    public override void AnimationEvent(string name, int parameter)
    {
        switch (name)
        {
            case AnimationEventDispatcher.FxStartedEventString:
                _particles = GameManager.Instance.PoolManager.Get(Core.Cat.DigParticles);
                _particles.Transform.Position = Core.Cat.Transform.Position;
                _fixPosition?.Invoke(Core.Cat.Transform.Position);
                break;
            case AnimationEventDispatcher.FxFinishedEventString:
                StopParticles();
                break;
        }
    }

    protected override void Initialize()
    {
        _state = State.Begin;
        // Sets the trigger within the starting call, not a frame later. The result can be ignored,
        // since Begin returns false.
        HandleUpdate(0);
    }

    protected override bool HandleUpdate(float dt)
    {
        switch (_state)
        {
            case State.Begin:
                Animator.Trigger(DiggingTrigger);
                _state = State.Started;
                return false;
            case State.Started:
                if (Core.IsInAnimation(DigState)) _state = State.Digging;
                return false;
            case State.Digging:
                if (!Core.IsInAnimation(DigState)) _state = State.Done;
                return false;
            // Taken only while the animator is off; it is then forced on for a further frame,
            // until HandleFinish frees it. With the animator on, Done goes straight to the default
            // case.
            case State.Done when !Animator.Enabled:
                ForceAnimatorEnable();
                Animator.ResetTrigger(DiggingTrigger);
                _state = State.Forced;
                return false;
            default:
                return Stopping = true;
        }
    }

    protected override void HandleAnimatorEnable(bool enable)
    {
        if (enable) Animator.ResetTrigger(DiggingTrigger);
    }

    protected override void HandleFinish()
    {
        Animator.ResetTrigger(DiggingTrigger);
        FreeAnimatorEnable();
        HandleDrop();
    }

    protected override void HandleDrop()
    {
        // Otherwise the pooled action would report its next hole to the previous caller.
        _fixPosition = null;
        StopParticles();
    }

    private void StopParticles()
    {
        // The particles may have gone back to their pool by themselves.
        if (_particles is { IsAlive: true }) _particles.Get<Particles>()?.Stop();
        // Lets the finish event and the clean-up both call this method.
        _particles = null;
    }
}
