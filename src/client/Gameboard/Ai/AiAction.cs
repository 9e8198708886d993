using Game.Managers;
using Moxa.Engine.Animation;
using Moxa.Engine.Navigation;
using Shared.Platform.Logger;
using Util;

namespace Game.Gameboard.Ai;

/// <summary>
/// One thing that a cat does. Actions are pooled by <see cref="AiCoreExtension"/>: an action returns to the pool when it has ended or was
/// dropped.
/// </summary>
public abstract class AiAction
{
    protected internal const string RandomAnimationIndex = "RandomAnimationIndex";
    protected const string IdleTrigger = "Idle";
    protected const string MoveTrigger = "Move";
    protected const string RunTrigger = "Run";
    protected const string DiggingTrigger = "DigStart";
    protected const string JumpHappyTrigger = "JumpHappy";

    private readonly ReusableCompletion _completion = new();
    private readonly Action _update;
    private readonly Action<string, int> _animationEvent;
    private bool _isAnimatorEnableStateLocked;
    private bool _actualAnimatorEnableState;
    private Action? _handleStart, _handleFinish;

    // The delegates are made once: in a grown town several actions begin and end in every second.
    protected AiAction() => (_update, _animationEvent) = (Update, AnimationEvent);

    /// <summary>The AI of the cat that runs the action. Null while the action is in the pool.</summary>
    public AiCore Core { get; private set; } = null!;

    /// <summary>Asks the action to end, which it does in the next frame in which <see cref="HandleUpdate"/> allows it.</summary>
    public bool Stopping { get; set; }

    protected Animator Animator => Core.Animator;
    protected NavAgent Agent => Core.Agent;

    /// <summary>Prepares an action from the pool for a cat.</summary>
    public virtual AiAction Setup(AiCore core)
    {
        Core = core;
        Stopping = false;
        _actualAnimatorEnableState = Animator.Enabled;
        _isAnimatorEnableStateLocked = false;
        _handleStart = _handleFinish = null;
        core.EventDispatcher.AnimationEvent += _animationEvent;
        return this;
    }

    /// <returns>Done when the action has ended.</returns>
    public ValueTask Start()
    {
        if (_completion.IsPending)
            throw new InvalidOperationException($"Action ({GetType().FullName}) is not completed and cannot be started.");
        var ended = _completion.Begin();
        GameManager.Instance.FrameUpdate += _update;
        Initialize();
        _handleStart.TryInvoke();
        return ended;
    }

    public void Stop(bool immediately)
    {
        Stopping = true;
        if (immediately) Finish();
    }

    public void SetHandlers(Action? handleStart, Action? handleFinish) => (_handleStart, _handleFinish) = (handleStart, handleFinish);

    /// <summary>Turns the animator on or off. If it is forced on, the change takes effect at <see cref="FreeAnimatorEnable"/>.</summary>
    public void AnimatorEnable(bool enable)
    {
        _actualAnimatorEnableState = enable;
        HandleAnimatorEnable(enable);
        if (!_isAnimatorEnableStateLocked) Animator.Enabled = enable;
    }

    /// <summary>Keeps the animator running until <see cref="FreeAnimatorEnable"/>, even if the cat can't be seen.</summary>
    public void ForceAnimatorEnable() => Animator.Enabled = _isAnimatorEnableStateLocked = true;

    public void FreeAnimatorEnable()
    {
        _isAnimatorEnableStateLocked = false;
        Animator.Enabled = _actualAnimatorEnableState;
    }

    /// <summary>Returns an action to the pool without completing the task of <see cref="Start"/>.</summary>
    public void Drop()
    {
        if (Core is null) return;
        HandleDrop();
        Release();
        Core = null!;
        _completion.Abandon();
        AiCoreExtension.ToPool(this);
    }

    public override string ToString() => GetType().FullName!.Replace("Game.Gameboard.Ai.Ai", "");

    /// <summary>Called at the events of an animation clip.</summary>
    public virtual void AnimationEvent(string name, int parameter) =>
        Log.Debug<AiAction>($"AiAction: {GetType()}. Receive Animation Event: {name}");

    public virtual bool CanStart() => true;

    protected abstract void Initialize();

    /// <returns>Whether the action may end in this frame, if it was asked to.</returns>
    protected abstract bool HandleUpdate(float dt);
    protected abstract void HandleFinish();
    protected virtual void HandleAnimatorEnable(bool enable)
    {
    }

    protected virtual void HandleDrop()
    {
    }

    private void Update()
    {
        if (HandleUpdate(Core.Cat.World.Clock.Delta) && Stopping) Finish();
    }

    private void Finish()
    {
        Release();
        HandleFinish();
        _handleFinish.TryInvoke();
        Core = null!;
        // Complete() begins the cat's next action. Return this action to the pool only afterwards, or the cat might get it again.
        _completion.Complete();
        AiCoreExtension.ToPool(this);
    }

    private void Release()
    {
        Core.EventDispatcher.AnimationEvent -= _animationEvent;
        GameManager.Instance?.FrameUpdate -= _update;
    }
}
