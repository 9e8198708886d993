/*
 * Passes an animator's Entered and Left events on to a listener on the same object, but only for
 * the one state whose name equals State.
 */
using Moxa.Engine;
using Moxa.Engine.Animation;

namespace Game.Utility;

public interface IAnimatorStateChangeListener
{
    void OnStateEnter(AnimatorState state);
    void OnStateExit(AnimatorState state);
}

/// <summary>Reports the beginning and the end of an animator's state to a listener on the same object.</summary>
public sealed class NotifyAnimatorStateChange : Component
{
    [SceneField] public string State { get; set; } = "";

    protected override void OnCreated()
    {
        // The object must already have an Animator here, since both subscriptions need it.
        var animator = Object.Get<Animator>()!;
        Listen(() => animator.Entered += HandleEntered, () => animator.Entered -= HandleEntered);
        Listen(() => animator.Left += HandleLeft, () => animator.Left -= HandleLeft);
    }

    private void HandleEntered(AnimatorState state) => ListenerFor(state)?.OnStateEnter(state);
    private void HandleLeft(AnimatorState state) => ListenerFor(state)?.OnStateExit(state);

    /// <summary>
    /// Searches anew at each event, so a listener may be added later. Names must match exactly,
    /// including case: with State "Open", entering "open" gives null, and the handlers' ?. skips
    /// the call.
    /// </summary>
    private IAnimatorStateChangeListener? ListenerFor(AnimatorState state) =>
        state.Name == State ? Object.Get<IAnimatorStateChangeListener>() : null;
}
