using System.Numerics;
using Game.Managers;
using Game.Sound;
using Game.UI.Dialogs;
using Game.UI.ScenarioPopups;
using Game.UI.Settings;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>
/// The HUD over the town: counters, feature buttons, tooltips and the black screen of transitions. The rest of the client uses its static
/// members.
/// </summary>
[Popup(nameof(HudPanel))]
public sealed class HudPanel : Popup
{
    /// <summary>Seconds before the buttons return, so that they don't flash up between two popups.</summary>
    private const float ButtonsDelay = 0.2f;
    private const float FadeTime = 0.5f;

    [SceneField] private TopHud _topHud = null!;
    [SceneField] private HudButtonGroup _buttons = null!;
    [SceneField] private TooltipPanel _tooltipPanel = null!;
    [SceneField] private Image _blockLayer = null!;
    [SceneField] private DebugPanel? _debugPanel = null;

    private float _waitFor;
    private bool _visibility = true;
    private bool _requestedButtonsVisibility;
    private bool _requestedCountersVisibility;
    private Tween? _fadeAnimation;
    private bool _isFaded;

    /// <summary>Whether the HUD blocks all clicks on what lies behind it, and all gestures for the camera.</summary>
    public static bool IsInputBlocked => Current is { IsBlocking: true };

    public bool IsButtonsHidden => !_buttons.IsShown;

    private static HudPanel? Current => UIManager.HudPanel;

    private bool IsBlocking { get => _blockLayer.Object.ActiveSelf; set => _blockLayer.Object.SetActive(value); }

    /// <summary>Shows a reward that the player has got: it flies to the counters, and its cat tokens open their popup.</summary>
    /// <param name="sender">The object from which the reward flies, on a screen or in the town. Null for the middle of the window.</param>
    public static DeliveringItems AddFlyingItems(IReadOnlyItemArray? items, SceneObject? sender) =>
        Current?._topHud.AddItems(items, sender) ?? DeliveringItems.Empty;

    /// <summary>Lets all items of a reward fly to the receiver, and not to the HUD's counters.</summary>
    public static DeliveringItems AddFlyingItems(IReadOnlyItemArray? items, SceneObject? sender, IFlyingItemConsumer? receiver) =>
        Current?._topHud.AddItems(items, sender, receiver) ?? DeliveringItems.Empty;

    /// <inheritdoc cref="FlyingContentPanel.HoldBack"/>
    public static IDisposable? HoldBack(IReadOnlyItemArray? items) => items is null ? null : Current?._topHud.HoldBack(items);

    /// <summary>
    /// Blocks clicks behind the HUD, or allows them. Has no effect from the start of <see cref="FadeIn"/> to the end of
    /// <see cref="FadeOut"/>.
    /// </summary>
    public static void BlockInput(bool block)
    {
        if (Current is { _isFaded: false } hud) hud.IsBlocking = block;
    }

    /// <summary>Fades the screen to black.</summary>
    public static Task FadeIn(float seconds = FadeTime) => Current?.FadeInternal(fadeIn: true, seconds) ?? Task.CompletedTask;
    public static Task FadeOut() => Current?.FadeInternal(fadeIn: false, FadeTime) ?? Task.CompletedTask;

    /// <summary>Shows a card beside the pointer, until the next press.</summary>
    public static void ShowTooltip(TooltipContent content) => Current?._tooltipPanel.Show(content);

    /// <summary>Shows a few words beside the pointer that say why a button is grey.</summary>
    public static void ShowTooltip(string textId)
    {
        ShowTooltip(new TooltipContent().SetWidth(400).AddMessage(TextParams.Format(textId)));
        Current?.Play(SoundGeneralHolder.Instance?.Refuse);
    }

    public static void HideTooltips() => Current?._tooltipPanel.Hide();

    /// <inheritdoc cref="TopHud.AdjustCounters"/>
    public static void AdjustCounters(Vector2 position) => Current?._topHud.AdjustCounters(position);
    public static void ReleaseCounters() => Current?._topHud.ReleaseCounters();

    public static void SetDebugVisible(bool visible) => Current?._debugPanel?.Object.SetActive(visible);

    /// <summary>Hides the whole HUD, or shows it again as far as the open popups allow.</summary>
    public void SetVisibility(bool visible)
    {
        if (visible == _visibility) return;
        if (visible)
        {
            _visibility = true;
            SetButtonsVisibility(_requestedButtonsVisibility);
            SetCountersVisibility(_requestedCountersVisibility);
            return;
        }
        (_requestedButtonsVisibility, _requestedCountersVisibility) = (_buttons.IsShown || _waitFor > 0, _topHud.IsVisible);
        SetButtonsVisibility(false);
        SetCountersVisibility(false);
        _visibility = false;
    }

    public void SetButtonsVisibility(bool visible)
    {
        if (!_visibility)
        {
            _requestedButtonsVisibility = visible;
            return;
        }
        _topHud.SetPlusButtonsVisibility(visible);
        _waitFor = visible && IsButtonsHidden ? ButtonsDelay : 0;
        if (!visible) _buttons.IsShown = false;
    }

    public void SetCountersVisibility(bool visible)
    {
        _topHud.MakesRoomForTitle = GameManager.Instance.UI.IsFullscreenPopupOpen(UIManager.Layers.Ui);
        if (_visibility) _topHud.SetVisible(visible);
        else _requestedCountersVisibility = visible;
    }

    public Task HandleSettingsButtonClick(Selectable button) =>
        IsButtonsHidden ? Task.CompletedTask : OpenBy(button, async () => await (await SettingsPopup.TryOpen()).WaitUntilClosed());

    /// <summary>The HUD never closes.</summary>
    public override void OnBackButton() { }

    /// <summary>Opens a screen for a button of the HUD. The button takes no clicks until the task has ended.</summary>
    internal static Task OpenBy(Selectable button, Func<Task> open)
    {
        // Ignore clicks once a hunt has started, because a screen would open over the board. A story step can unblock the HUD even then.
        if (GameManager.Instance.TreasureHuntingGame.IsRunning) return Task.CompletedTask;
        // The buttons of a selected building hold the popup queue until the selection ends.
        GameManager.Instance.GameAreaObject.StopSelection();
        return button.DisableWhile(open);
    }

    protected override void OnFrameUpdate()
    {
        if (_waitFor > 0 && (_waitFor -= World.Clock.Delta) <= 0) _buttons.IsShown = true;
        _topHud.OnFrameUpdate();
        if (_debugPanel is { IsShown: true }) _debugPanel.OnFrameUpdate();
        if (World.Input.WasReleased(Key.Escape) && HasNothingToClose()) _ = ExitPopup.TryOpen(force: true).HandleErrors();
        base.OnFrameUpdate();
    }

    private bool HasNothingToClose()
    {
        var ui = GameManager.Instance.UI;
        return !IsButtonsHidden && !LoadingScreen.IsCovering
            // While the queue is paused, the exit dialog would wait in it, and later open in the middle of something else.
            && !ui.IsPopupQueuePaused
            // The exit dialog must not replace a screen that is queued, such as the board's.
            && !IsBlocking && !ui.Queue.HasForced
            && !MessageBox.IsShown(World)
            && ui.GetTopOpenedPopup(UIManager.Layers.Ui) is null
            // The story's highlights wait until the exit dialog has closed.
            && ui.GetTopOpenedPopup(UIManager.Layers.Tutorial) is null or TutorShapeOfObjectProjectorPopup;
    }

    private Task FadeInternal(bool fadeIn, float seconds)
    {
        // A loop, because the code that awaits the running fade may start another one at once.
        while (_fadeAnimation is { IsRunning: true } running) running.Kill(complete: true);
        if (fadeIn) _isFaded = IsBlocking = true;
        var faded = new TaskCompletionSource();
        _fadeAnimation = World.Tweens
            .To(() => _blockLayer.Color, color => _blockLayer.Color = color, Color.Black.WithAlpha(fadeIn ? 1 : 0), seconds)
            .On(_blockLayer)
            .OnComplete(() =>
            {
                if (!fadeIn) _isFaded = IsBlocking = false;
                faded.SetResult();
            });
        return faded.Task;
    }
}
