using Moxa.Engine.Animation;

namespace Moxa.Engine.Ui;

/// <summary>How a popup appears and disappears.</summary>
public enum PopupMotion
{
    None,
    Fade,
    /// <summary>Grows a little too far and settles, as dialogs do.</summary>
    Pop,
    /// <summary>Rises into its place, as full screens do.</summary>
    SlideUp,
}

/// <summary>
/// Animates how a popup appears and disappears. If <see cref="Visible"/> changes half-way, the animation runs backwards from there.
/// <see cref="Entered"/> is raised with the new state when the animation has ended. While the popup disappears, it takes no input.
/// </summary>
public sealed class PopupAnimator : UiComponent
{
    public const string VisibleState = "Visible", HiddenState = "Hidden";

    private const float InTime = 0.2f, OutTime = 0.15f;
    private const float SmallestScale = 0.8f, Rise = 40;

    private CanvasGroup _group = null!;
    private float _way;                 // From 0, hidden, to 1, visible.

    [SceneField]
    public PopupMotion Motion { get; set; } = PopupMotion.Pop;

    /// <summary>With 2, the popup appears and disappears in half the time.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Set to true to let the popup appear, and to false to let it disappear.</summary>
    public bool Visible { get; set; }

    /// <summary>Set to true on a visible popup to play the second half of its appearance again.</summary>
    public bool Reopen
    {
        get;
        set
        {
            field = value;
            if (value && State == VisibleState) (_way, State) = (0.5f, "");
        }
    }

    /// <summary>"Visible" or "Hidden", and empty while the popup moves.</summary>
    public string State { get; private set; } = HiddenState;

    /// <summary>Seconds since the popup began to appear.</summary>
    public float Age { get; private set; }

    public event Action<string>? Entered;

    protected override void OnCreated() => _group = Object.GetOrAdd<CanvasGroup>();

    protected override void OnEnabled()
    {
        (_way, State, Age) = (0, HiddenState, 0);
        Show();
    }

    protected override void OnFrame(float seconds)
    {
        Age = Visible ? Age + seconds : 0;
        var (end, state) = Visible ? (1, VisibleState) : (0, HiddenState);
        if (State == state) return;
        _way = Motion == PopupMotion.None ? end : Math.Clamp(_way + seconds * Speed / (Visible ? InTime : -OutTime), 0, 1);
        State = "";
        Show();
        if (_way != end) return;
        State = state;
        Entered?.Invoke(state);
    }

    private void Show()
    {
        (_group.Interactable, _group.TakesHits) = (Visible, _way > 0);
        _group.Alpha = Motion == PopupMotion.Pop ? Math.Min(1, _way * 2) : _way;
        // Use the same curve in both directions: a popup that is closed while it still appears must not jump.
        var moved = Motion == PopupMotion.Pop ? Ease.OutBack(_way) : Ease.OutCubic(_way);
        if (Motion == PopupMotion.Pop) Rect.LocalScale = new(float.Lerp(SmallestScale, 1, moved));
        if (Motion == PopupMotion.SlideUp) Rect.Shift = new(0, Rise * (moved - 1));
    }
}

/// <summary>An ear of a popup's frame, which rises a moment after the popup has begun to appear.</summary>
public sealed class PopupEar : UiComponent
{
    private const float Delay = 0.06f, RiseTime = 0.2f, Height = 50;

    private PopupAnimator? _popup;

    protected override void OnCreated() => _popup = Object.InParents<PopupAnimator>();

    protected override void OnFrame(float seconds)
    {
        if (_popup is null) return;
        var risen = _popup.Visible ? Ease.OutBack(Math.Clamp((_popup.Age - Delay) / RiseTime, 0, 1)) : 1;
        var shift = Height * (risen - 1);
        if (Rect.Shift.Y != shift) Rect.Shift = new(0, shift);
    }
}
