using Game.Gameboard.Cats;

namespace Game.Gameboard.Ai;

/// <summary>How long a cat stays as it is.</summary>
public interface IAiInCycleOutConfigProvider
{
    /// <summary>Seconds.</summary>
    float CycleDuration { get; }
}

/// <summary>Settles down, stays a while and gets up again. Nothing cuts that short but the while.</summary>
public abstract class AiInCycleOut : AiAction, IAiInCycleOutConfigProvider
{
    private enum State { None, InAnimation, CycleAnimation, OutAnimation, Finish }

    /// <summary>Seconds between two little extras.</summary>
    private const float InsertPause = 10;

    private IAiInCycleOutConfigProvider? _configProvider;
    private State _state;
    private float _remainDuration;
    private InsertAnimationController? _insertAnimationController;

    /// <summary>Used when nobody else says how long.</summary>
    public float CycleDuration { get; private set; }

    protected abstract string InTrigger { get; }
    protected abstract string InState { get; }
    protected abstract string OutTrigger { get; }
    protected abstract string OutState { get; }
    protected abstract (float Min, float Max) CycleRange { get; }
    protected virtual int CountInsertVariantAnimation => 0;

    private IAiInCycleOutConfigProvider ConfigProvider => _configProvider ?? this;

    public void SetConfigProvider(IAiInCycleOutConfigProvider? provider) => _configProvider = provider;

    /// <summary>Nobody lies down right beside a cat that wants its peace.</summary>
    public override bool CanStart() => Core.Cat.SearchCloseCatsInPassive().Count == 0;

    protected override void Initialize()
    {
        CycleDuration = float.Lerp(CycleRange.Min, CycleRange.Max, Random.Shared.NextSingle());
        (_state, _remainDuration) = (State.None, 0);
        _insertAnimationController = CountInsertVariantAnimation > 0 ? new(Animator, CountInsertVariantAnimation, InsertPause) : null;
        HandleUpdate(0);
    }

    protected override bool HandleUpdate(float dt)
    {
        _insertAnimationController?.Update(dt);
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

    private void ResetTriggers()
    {
        Animator.ResetTrigger(InTrigger);
        Animator.ResetTrigger(OutTrigger);
    }
}

public sealed class AiSit : AiInCycleOut
{
    protected override string InTrigger => SitInTrigger;
    protected override string InState => "Sit_Start";
    protected override string OutTrigger => SitOutTrigger;
    protected override string OutState => "Sit_End";
    protected override (float, float) CycleRange => (AiCore.MinSitTime, AiCore.MaxSitTime);
    protected override int CountInsertVariantAnimation => 3;
}

public sealed class AiRest : AiInCycleOut
{
    protected override string InTrigger => RestInTrigger;
    protected override string InState => "Rest_Start";
    protected override string OutTrigger => RestOutTrigger;
    protected override string OutState => "Rest_End";
    protected override (float, float) CycleRange => (AiCore.MinRestTime, AiCore.MaxRestTime);
    protected override int CountInsertVariantAnimation => 2;
}

public sealed class AiSleep : AiInCycleOut
{
    protected override string InTrigger => SleepInTrigger;
    protected override string InState => "Sleep_Start";
    protected override string OutTrigger => SleepOutTrigger;
    protected override string OutState => "Sleep_End";
    protected override (float, float) CycleRange => (AiCore.MinSleepTime, AiCore.MaxSleepTime);
}
