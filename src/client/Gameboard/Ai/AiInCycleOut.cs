using Game.GameCamera;
using Moxa.Engine.Space;
using Util;

namespace Game.Gameboard.Ai;

/// <summary>Says how long the loop of an <see cref="AiInCycleOut"/> lasts.</summary>
public interface IAiInCycleOutConfigProvider
{
    /// <summary>Seconds.</summary>
    float CycleDuration { get; }
}

/// <summary>
/// Plays an animation that has a beginning, a loop and an end, such as lying down, sleeping and getting up. The loop lasts for a while.
/// </summary>
/// <param name="name">The prefix of the animator's triggers and states for this action.</param>
/// <param name="shortest">
/// The shortest duration of the loop, in seconds. Ignored if a config provider or the cat's behaviour sets the duration.
/// </param>
/// <param name="countInsertVariantAnimation">The number of variations, such as a yawn, from which the loop plays one now and then.</param>
/// <param name="facesPlayer">Whether the cat turns until the player can see its face.</param>
public abstract class AiInCycleOut(string name, float shortest, float longest, int countInsertVariantAnimation, bool facesPlayer)
    : AiAction, IAiInCycleOutConfigProvider
{
    private enum State { None, InAnimation, CycleAnimation, OutAnimation, Finish }

    /// <summary>The shortest time between two variations, in seconds.</summary>
    private const float InsertPause = 10;

    /// <summary>
    /// How fast the cat turns to the camera, in degrees a second, and at how many degrees between its face and the camera it stops turning.
    /// </summary>
    private const float TurnSpeed = 180, MostAside = 35;

    private IAiInCycleOutConfigProvider? _configProvider;
    private State _state;
    private float _remainDuration;
    private InsertAnimationController _insertAnimationController;

    public float CycleDuration { get; set; }

    private string InTrigger { get; } = name + "Start";
    private string InState { get; } = name + "_Start";
    private string OutTrigger { get; } = name + "Awake";
    private string OutState { get; } = name + "_End";

    private IAiInCycleOutConfigProvider ConfigProvider => _configProvider ?? this;

    public override AiAction Setup(AiCore core)
    {
        CycleDuration = Luck.Between(shortest, longest);
        return base.Setup(core);
    }

    public void SetConfigProvider(IAiInCycleOutConfigProvider? provider) => _configProvider = provider;

    /// <summary>Whether no other cat sits, rests or sleeps right beside this cat.</summary>
    public override bool CanStart() => Core.Cat.SearchCloseCatsInPassive().Count == 0;

    protected override void Initialize()
    {
        (_state, _remainDuration) = (State.None, 0);
        _insertAnimationController = new(Animator, countInsertVariantAnimation, InsertPause);
        HandleUpdate(0);
    }

    protected override bool HandleUpdate(float dt)
    {
        if (countInsertVariantAnimation > 0) _insertAnimationController.Update(dt);
        if (facesPlayer) FacePlayer(dt);
        switch (_state)
        {
            case State.None:
                Animator.Trigger(InTrigger);
                _state = State.InAnimation;
                break;
            case State.InAnimation when Core.IsInAnimation(InState):
                _state = State.CycleAnimation;
                _remainDuration = ConfigProvider.CycleDuration;
                break;
            case State.CycleAnimation:
                _remainDuration -= dt;
                if (_remainDuration > 0 && !Stopping) break;
                _state = State.OutAnimation;
                Animator.Trigger(OutTrigger);
                break;
            case State.OutAnimation when Core.IsInAnimation(OutState):
                _state = State.Finish;
                break;
            case State.Finish when !Core.IsInAnimation(OutState):
                ResetTriggers();
                Stopping = true;
                return true;
        }
        return false;
    }

    protected override void HandleFinish()
    {
        ResetTriggers();
        FreeAnimatorEnable();
        HandleDrop();
    }

    protected override void HandleDrop() => _configProvider = null;

    private void FacePlayer(float dt)
    {
        if (CameraManager.MainCamera is not { } camera) return;
        var cat = Core.Cat.Transform;
        var wanted = Angles.LookRotation(-camera.Transform.Forward with { Y = 0 });
        var excess = Angles.Between(cat.Rotation, wanted) - MostAside;
        if (excess > 0) cat.Rotation = Motion.TurnTowards(cat.Rotation, wanted, MathF.Min(excess, TurnSpeed * dt));
    }

    private void ResetTriggers()
    {
        Animator.ResetTrigger(InTrigger);
        Animator.ResetTrigger(OutTrigger);
    }
}

public sealed class AiSit() : AiInCycleOut("Sit", AiCore.MinSitTime, AiCore.MaxSitTime, countInsertVariantAnimation: 3, facesPlayer: true);
public sealed class AiRest() : AiInCycleOut("Rest", AiCore.MinRestTime, AiCore.MaxRestTime, countInsertVariantAnimation: 2, facesPlayer: true);
public sealed class AiSleep() : AiInCycleOut("Sleep", AiCore.MinSleepTime, AiCore.MaxSleepTime, countInsertVariantAnimation: 0, facesPlayer: false);
