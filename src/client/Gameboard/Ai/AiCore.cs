using Game.Gameboard.Cats;
using Game.Utility;
using Moxa.Engine.Animation;
using Moxa.Engine.Navigation;
using Shared.GameArea.Cats;

namespace Game.Gameboard.Ai;

/// <summary>
/// Runs a cat's actions, one after the other. They move the cat's object in the scene, and never change the state of the game.
/// </summary>
public sealed class AiCore
{
    /// <summary>Seconds.</summary>
    public const float MinSitTime = 5;
    public const float MaxSitTime = 10;
    public const float MinRestTime = 10;
    public const float MaxRestTime = 20;
    public const float MinSleepTime = 10;
    public const float MaxSleepTime = 20;

    /// <summary>How far from its house a cat walks and runs about.</summary>
    public const float MinWanderRadius = 2;
    public const float MaxWanderRadius = 10;
    public const float MinTrottingRadius = 2;
    public const float MaxTrottingRadius = 15;

    /// <summary>Speeds cats up, because the design data's speeds were made for smaller cats.</summary>
    private const float CatMoveMultiplierByScale = 1.35f;

    private AIMovementAnimatorUpdater? _aiMovementAnimatorUpdater;
    private bool _isCoreStopped = true;

    public AiCore(CatObject catObject)
    {
        Cat = catObject;
        Agent = catObject.Object.Get<NavAgent>()!;
        Animator = catObject.Object.Get<Animator>()!;
        AnimationEventDispatcher = catObject.Object.GetOrAdd<AnimationEventDispatcher>();
        if (catObject.IsNewCat || catObject.IsAtHome) return;
        Begin();
    }

    public CatObject Cat { get; }
    public NavAgent Agent { get; }
    public Animator Animator { get; }
    public AnimationEventDispatcher AnimationEventDispatcher { get; }
    public IEventDispatcher EventDispatcher => AnimationEventDispatcher;

    public AiAction? CurrentAction { get; private set; }

    /// <summary>The action that was forced to come next. If null, the cat chooses by itself.</summary>
    public AiAction? NextAction { get; private set; }

    /// <summary>Units a second.</summary>
    public float WalkSpeed => Cat.Unit.Data.WalkSpeedX10 * CatMoveMultiplierByScale / 10;
    public float RunSpeed => Cat.Unit.Data.RunSpeedX10 * CatMoveMultiplierByScale / 10;
    public float RunFastSpeed => Cat.Unit.Data.FastRunSpeedX10 * CatMoveMultiplierByScale / 10;

    public void StartNextAction() => KeepBusy().HandleErrors();

    /// <summary>Starts the cat's actions when the cat has left its house.</summary>
    public void Enable()
    {
        Cat.Behaviour.ResetAllWeights();
        Cat.Behaviour.SetAllowWeightUpdate(true);
        Begin();
    }

    /// <summary>
    /// Stops the cat's actions immediately when the cat has gone into its house. The current action would otherwise wait for the animator,
    /// which stands still in the house, and run beside the next action when the cat is out again.
    /// </summary>
    public void Disable()
    {
        _aiMovementAnimatorUpdater?.Stop();
        _aiMovementAnimatorUpdater = null;
        _isCoreStopped = true;
        NextAction?.Drop();
        NextAction = null;
        var current = CurrentAction;
        CurrentAction = null;
        current?.Stop(immediately: true);
    }

    /// <summary>Returns the cat's actions to the pool when the cat's object is destroyed.</summary>
    public void Destroy()
    {
        _isCoreStopped = true;
        _aiMovementAnimatorUpdater?.Stop();
        NextAction?.Drop();
        CurrentAction?.Drop();
        NextAction = CurrentAction = null;
    }

    /// <summary>Ends the cat's current action and lets this one follow.</summary>
    /// <param name="immediately">False lets the current action end by itself, as with a cat that has to wake up first.</param>
    public void ForceNextAction(AiAction nextAction, bool immediately)
    {
        if (NextAction != nextAction) NextAction?.Drop();
        NextAction = nextAction;
        if (CurrentAction is null) StartNextAction();
        else CurrentAction.Stop(immediately);
    }

    /// <summary>
    /// Cancels a forced action. If the action has already ended, it is left alone, because the pool may have given it to another cat.
    /// </summary>
    public void Cancel(AiAction? action)
    {
        if (action is null) return;
        if (action == CurrentAction) action.Stop(immediately: false);
        else if (action == NextAction)
        {
            NextAction = null;
            action.Drop();
        }
    }

    /// <summary>Ends the current action if the cat has chosen it by itself, but not if the cat was sent to do it.</summary>
    public void EndPastime()
    {
        if (CurrentAction is not AiActionsQueue) CurrentAction?.Stop(immediately: false);
    }

    public void VisibilityChanged(bool isVisible) => CurrentAction?.AnimatorEnable(isVisible);

    public void SetWalkSpeedToNavAgent() => Agent.Speed = WalkSpeed;
    public void SetRunSpeedToNavAgent() => Agent.Speed = RunSpeed;
    public void SetFastRunSpeedToNavAgent() => Agent.Speed = RunFastSpeed;
    public void SetRandomAnimation(int animationIndex) => Animator.Set(AiAction.RandomAnimationIndex, animationIndex);
    public bool IsInAnimation(string animationName) => Animator.State == animationName;

    private void Begin()
    {
        _aiMovementAnimatorUpdater ??= new(Animator, new NavAgentMoveDataStateAdapter(Agent, WalkSpeed, RunSpeed));
        _isCoreStopped = false;
        // A cat on a hunt is hidden, and comes back through the portal.
        var isAway = Cat.Unit.IsHidden;
        Cat.Object.SetActive(!isAway);
        ForceNextAction(isAway ? this.GetAction<SendCatToAdventure>() : this.GetAction<AiFindNavMesh>(), immediately: true);
    }

    /// <summary>Each action begins inside the call that completes the one before, without a frame in between.</summary>
    private async Task KeepBusy()
    {
        while (!_isCoreStopped)
        {
            CurrentAction = NextAction ?? ChooseAction();
            NextAction = null;
            await CurrentAction.Start().ConfigureAwait(false);
        }
    }

    private AiAction ChooseAction()
    {
        if (!Agent.IsOnGround) return this.GetAction<AiFindNavMesh>();
        if (Cat.IsHiding) return this.GetAction<AiWalkIntoSight>();
        var choice = this.GetAction(CatAction.None);
        if (choice.CanStart()) return choice;
        choice.Drop();
        return this.GetAction<AiSearchForFreeSpace>();
    }
}
