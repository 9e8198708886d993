using System.Numerics;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI;

public enum PopupState { Created, Opening, Opened, Closing, Closed, Reopening, Reopened }

/// <summary>The parts of the HUD that may stay in sight.</summary>
[Flags]
public enum HudVisibilityOptions { None = 0, ShowCounters = 1, ShowButtons = 2, All = ShowCounters | ShowButtons }

/// <summary>
/// A screen, a dialog or a bubble in the town. Most classes have a static method TryOpen, which gets the popup from the
/// <see cref="UIManager"/>, fills it and calls <see cref="Open"/>. Without a <see cref="PopupAnimator"/>, a popup opens and closes at once.
/// When the popup has closed or opens again, it ends all subscriptions that it and its panels have made in <see cref="OnOpen"/> or later.
/// </summary>
public abstract class Popup : UiComponent
{
    private const float SlowUpdateInterval = 0.25f;
    /// <summary>How long the town is still drawn after a full-screen popup has opened.</summary>
    private static readonly TimeSpan _townStays = TimeSpan.FromSeconds(1);

    private readonly List<IDisposable> _subscriptions = [];
    private TaskCompletionSource<bool> _closeTask = new();
    private float _timer = SlowUpdateInterval;
    private bool _showsTown = true;
    private bool _isWatched;
    private (long, bool) _knownTown;

    /// <summary>Raised when a popup has opened. The flag is true if the popup was open already.</summary>
    public static event Action<Popup, bool>? OpenEvent;
    public static event Action<Popup>? CloseEvent;

    /// <summary>Whether the popup covers the whole screen, so that the town behind needn't be drawn.</summary>
    [SceneField] public bool IsFullscreen { get; set; }

    /// <summary>If true, the back button reaches neither this popup nor those behind it.</summary>
    [SceneField] public bool IgnoreBackButton { get; set; }

    /// <summary>Which parts of the HUD stay visible while the popup is open.</summary>
    [SceneField] public HudVisibilityOptions HudVisibility { get; set; } = HudVisibilityOptions.All;
    [SceneField] public bool IgnoreHudVisibility { get; set; }

    /// <summary>Whether everything behind the popup is dimmed and takes no clicks.</summary>
    [SceneField] public bool IsModal { get; set; }

    /// <summary>Whether each request gets a new instance of the popup.</summary>
    [SceneField] public bool AllowMultiple { get; set; }

    /// <summary>Whether the popup is destroyed after closing.</summary>
    [SceneField] public bool IsDestroyable { get; set; }

    [SceneField] public bool BlockOpenSound { get; set; }
    [SceneField] public bool BlockCloseSound { get; set; }

    /// <summary>Played when the popup opens, in place of the usual sound.</summary>
    [SceneField] public AudioClipGroup OnOpenClipGroup { get; set; }
    [SceneField] public AudioClipGroup OnCloseClipGroup { get; set; }

    /// <summary>Called before the popup is visible.</summary>
    public Action<Popup>? BeforeOpen { get; set; }

    /// <summary>Called when the popup has opened, with true if it was open already. Reset to null when the popup has closed.</summary>
    public Action<bool>? Opened { get; set; }
    /// <summary>Called once, when the popup has closed.</summary>
    public Action? Closed { get; set; }
    public Action<Popup>? AfterClosed { get; set; }

    public PopupState State { get; private set; }
    public UIManager.Layers Layer { get; internal set; }
    public bool IsOpening => State is PopupState.Opening or PopupState.Reopening;
    public bool IsOpened => State == PopupState.Opened;
    public bool IsClosing => State == PopupState.Closing;
    public bool IsClosed => State == PopupState.Closed;

    /// <summary>
    /// Whether a press of the back button always ends at this popup. If false, the press goes on to the popup below unless this one closes.
    /// </summary>
    internal virtual bool EndsBackWalk => IsModal;

    /// <summary>Whether the popup's update has thrown an exception, which has been reported already.</summary>
    internal bool HasFailed { get; set; }
    internal ICollection<IDisposable> Subscriptions => _subscriptions;

    protected override ICollection<IDisposable> ListenScope => _subscriptions;
    private PopupAnimator? Animator => Object.Get<PopupAnimator>();

    /// <summary>The number of the last command, and whether the store has answered. While both stay the same, only time passes.</summary>
    private static (long, bool) Town => (GameManager.GameArea.LastSequenceNumber, GameManager.Instance.IapManager.IsStoreInitialized());

    /// <summary>Shows the popup on top of its layer. Fill it first.</summary>
    public void Open()
    {
        AnalyticsHub.Instance?.TrackScreenViewCustom(GetType().Name);
        BeforeOpen.TryInvoke(this);
        if (State is PopupState.Opened or PopupState.Reopening or PopupState.Closing) EndSubscriptions();
        Actor.Offer(Object);
        Object.SetActive(true);
        Transform.SetAsLastSibling();
        UIManager.HudPanel?.Transform.SetAsLastSibling();
        ChangeState(State == PopupState.Opened ? PopupState.Reopening : PopupState.Opening);
    }

    /// <returns>Completes when the popup has closed.</returns>
    public Task Close()
    {
        var closed = _closeTask.Task;
        if (State is not (PopupState.Closing or PopupState.Closed)) ChangeState(PopupState.Closing);
        return closed;
    }

    public void SimpleClose() => Close();
    public Task WaitUntilClosed() => _closeTask.Task;

    /// <summary>Fills the popup with sample content and opens it: for pictures, and for the test of all popups.</summary>
    public virtual void DebugOpen() { }

    /// <summary>Converts a pixel to the coordinates of the popup's parent.</summary>
    public Vector2 LocalPointInPopups(Vector2 screenPoint) => LocalPointInRect(Transform.Parent as RectTransform, screenPoint);

    /// <summary>Converts a position in canvas space to the coordinates of the popup's parent.</summary>
    public Vector2 LocalPointInPopups(Vector3 worldPoint) => LocalPointInPopups(World.Canvases.ToPixels(worldPoint));

    public Vector2 LocalPointInRect(RectTransform? rect, Vector2 screenPoint) =>
        rect is null ? Vector2.Zero : World.Canvases.FromPixels(screenPoint, rect);

    /// <summary>Called every frame while the popup is on the screen.</summary>
    internal void FrameUpdate(float seconds)
    {
        if (State is PopupState.Created or PopupState.Closed) return;
        if (!IsClosing && _knownTown != Town)
        {
            _knownTown = Town;
            OnTownChanged();
        }
        OnFrameUpdate();
        if (State is not (PopupState.Opening or PopupState.Opened) || (_timer += seconds) < SlowUpdateInterval) return;
        OnSlowUpdate();
        _timer = 0;
    }

    protected virtual void OnFrameUpdate() { }
    /// <summary>Called four times a second while the popup is open.</summary>
    protected virtual void OnSlowUpdate() { }
    /// <summary>Override this to fill the popup's content.</summary>
    protected virtual void OnOpen(bool isReopening) { }

    /// <summary>
    /// Called in the frame after a command, such as a purchase or the change of the day, and when the store has answered. Override this to
    /// update what the popup shows. Leave the scroll position and the player's choices as they are.
    /// </summary>
    protected virtual void OnTownChanged() { }

    protected virtual void OnOpened(bool isReopened)
    {
        Opened?.Invoke(isReopened);
        if (!BlockOpenSound) Play(OnOpenClipGroup, PlayDefaultOpenSound);
    }

    protected virtual void OnClose() { }

    protected virtual void OnClosed()
    {
        if (!BlockCloseSound) Play(OnCloseClipGroup, PlayDefaultCloseSound);
    }

    protected virtual void PlayDefaultOpenSound() => Play(SoundGeneralHolder.Instance?.DefaultOpenPopup);
    protected virtual void PlayDefaultCloseSound() => Play(SoundGeneralHolder.Instance?.DefaultClosePopup);
    protected virtual void OnStateChanged(PopupState state) { }

    /// <summary>
    /// Closes whatever is open within the popup, such as a drop-down list. The back button tries this before it closes the popup.
    /// </summary>
    /// <returns>False if nothing was open.</returns>
    internal virtual bool PutAway() => false;

    /// <summary>Called when the player goes back, by Escape or by a click outside the popup.</summary>
    public virtual void OnBackButton()
    {
        if (!IsOpening) Close();
    }

    private void Play(AudioClipGroup own, Action playDefault)
    {
        if (own.AudioClipContainers is { Count: > 0 }) Play(own);
        else playDefault();
    }

    protected void Play(AudioClipGroup? sound) => SoundManager.Instance?.PlayClipGroup(sound, Transform);

    private void ChangeState(PopupState state)
    {
        if (State == state) return;
        State = state;
        if (IsOpening) _knownTown = Town;
        switch (state)
        {
            case PopupState.Opening:
                SetVisible(true);
                OnOpen(isReopening: false);
                break;
            case PopupState.Opened:
                ShowTown(false);
                OnOpened(isReopened: false);
                OpenEvent?.Invoke(this, false);
                break;
            case PopupState.Reopening:
                SetReopen(true);
                OnOpen(isReopening: true);
                break;
            case PopupState.Reopened:
                ShowTown(false);
                State = PopupState.Opened;
                SetReopen(false);
                OnOpened(isReopened: true);
                OpenEvent?.Invoke(this, true);
                break;
            case PopupState.Closing:
                ShowTown(true);
                SetReopen(false);
                SetVisible(false);
                OnClose();
                break;
            case PopupState.Closed:
                EndSubscriptions();
                OnClosed();
                Closed?.Invoke();
                (Opened, Closed) = (null, null);
                Object.SetActive(false);
                AfterClosed?.Invoke(this);
                CloseEvent?.Invoke(this);
                break;
        }
        OnStateChanged(State);
        // Store a new task first: the code that awaits the old one may open the popup again at once.
        if (state == PopupState.Closed && State == PopupState.Closed) Interlocked.Exchange(ref _closeTask, new()).TrySetResult(true);
    }

    private void EndSubscriptions()
    {
        for (var i = _subscriptions.Count - 1; i >= 0; i--) _subscriptions[i].Dispose();
        _subscriptions.Clear();
    }

    protected virtual void SetVisible(bool value)
    {
        var animator = Animator;
        if (animator is not null && !_isWatched)
        {
            _isWatched = true;
            animator.Entered += HandleEntered;
        }
        var target = value ? PopupAnimator.VisibleState : PopupAnimator.HiddenState;
        var isThere = animator is null || animator.State == target;
        if (animator is not null) animator.Visible = value;
        if (isThere) HandleEntered(target);
    }

    protected virtual void SetReopen(bool value)
    {
        if (Animator is { } animator) animator.Reopen = value;
        else if (value) OnInAnimationComplete();
    }

    protected virtual void OnInAnimationComplete()
    {
        if (State == PopupState.Reopening) ChangeState(PopupState.Reopened);
        else if (State == PopupState.Opening) ChangeState(PopupState.Opened);
    }

    protected virtual void OnOutAnimationComplete()
    {
        if (State == PopupState.Closing) ChangeState(PopupState.Closed);
    }

    private void HandleEntered(string state)
    {
        if (state == PopupAnimator.VisibleState) OnInAnimationComplete();
        else OnOutAnimationComplete();
    }

    private void ShowTown(bool isShown)
    {
        if (!IsFullscreen) return;
        _showsTown = isShown;
        if (isShown) Apply();
        else HideLater().HandleErrors();

        async Task HideLater()
        {
            await Task.Delay(_townStays, World.Clock);
            Apply();
        }

        // Reads _showsTown only now, because the popup may have closed during the delay.
        void Apply()
        {
            if (CameraManager.MainCamera is { IsAlive: true } camera) camera.Enabled = _showsTown;
        }
    }
}
