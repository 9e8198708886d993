using System.Numerics;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>The counters along the upper edge. They slide out of sight when asked, but not while a reward flies to them.</summary>
public sealed class TopHud : UiPanel<HudPanel>
{
    private const float SlideTime = 0.5f, LevelFadeTime = 0.15f;

    [SceneField] private List<OpenShopButton> _addResourceButtons = [];
    [SceneField] private RectTransform _counters = null!;
    [SceneField] private CanvasGroup _levelCounter = null!;

    private readonly List<Task> _keepOpened = [];
    private FlyingContentPanel _flyingContentPanel = null!;
    private Vector2 _positionBeforeAdjust;
    private bool _adjusted;
    private Tween? _topPanelPosition;
    /// <summary>Whether the counters are in view or slide into it now. <see cref="IsVisible"/> says whether they should be.</summary>
    private bool _isVisible = true;

    public IReadOnlyList<OpenShopButton> Buttons => _addResourceButtons;

    /// <summary>Whether the counters are meant to be visible. They follow as soon as <see cref="IsPanelBlocked"/> is false.</summary>
    public bool IsVisible { get; private set; } = true;

    /// <summary>Whether the counters have to stay in place for now, because a reward flies to them or a screen has moved them.</summary>
    public bool IsPanelBlocked => _keepOpened.Count > 0 || _adjusted;

    /// <summary>
    /// Whether a full-screen popup has its title in the place of the level. The level then only appears while experience flies to it.
    /// </summary>
    public bool MakesRoomForTitle { get; set; }

    public DeliveringItems AddItems(IReadOnlyItemArray? items, SceneObject? sender)
    {
        var delivery = _flyingContentPanel.AddItems(items, sender, receiver: null);
        if (delivery.ResourcesDelivered.IsCompleted) return delivery;
        _keepOpened.Add(delivery.ResourcesDelivered);
        delivery.ResourcesDelivered.CallbackOrHandleErrors(HandleDelivered);
        StartTopPanelAnimation(show: true);
        return delivery;
    }

    public DeliveringItems AddItems(IReadOnlyItemArray? items, SceneObject? sender, IFlyingItemConsumer? receiver) =>
        _flyingContentPanel.AddItems(items, sender, receiver);

    /// <inheritdoc cref="FlyingContentPanel.HoldBack"/>
    public IDisposable HoldBack(IReadOnlyItemArray items) => _flyingContentPanel.HoldBack(items);

    public void SetVisible(bool visible)
    {
        IsVisible = visible;
        SlideIfFree();
    }

    public void SetPlusButtonsVisibility(bool visible)
    {
        foreach (var plus in _addResourceButtons) plus.Button.Object.SetActive(visible);
    }

    /// <summary>Moves the counters to a place that an open screen has for them. The pixel is the middle of that place.</summary>
    public void AdjustCounters(Vector2 screenPos)
    {
        _topPanelPosition?.Kill(complete: true);
        if (!_adjusted) _positionBeforeAdjust = _counters.AnchoredPosition;
        _adjusted = true;
        _levelCounter.Object.SetActive(false);
        _counters.LocalPosition = new(World.Canvases.FromPixels(screenPos, Rect), 0);
    }

    public void ReleaseCounters()
    {
        if (!_adjusted) return;
        _adjusted = false;
        _counters.AnchoredPosition = _positionBeforeAdjust;
        _levelCounter.Object.SetActive(true);
        SlideIfFree();
    }

    public Task OnHudCounterClick(Selectable button) => _addResourceButtons.Find(plus => plus.Button == button) is { } found
        ? HudPanel.OpenBy(button, () => ShopPopup.TryOpen(found.Page))
        : Task.CompletedTask;

    public override void OnFrameUpdate()
    {
        _flyingContentPanel.OnFrameUpdate();
        var step = World.Clock.Delta / LevelFadeTime;
        var showsLevel = !MakesRoomForTitle || _flyingContentPanel.IsExperienceFlying;
        _levelCounter.Alpha = Math.Clamp(_levelCounter.Alpha + (showsLevel ? step : -step), 0, 1);
    }

    protected override void OnCreated() => _flyingContentPanel = Object.Get<FlyingContentPanel>()!;

    private void HandleDelivered(Task delivered)
    {
        _keepOpened.Remove(delivered);
        SlideIfFree();
    }

    private void SlideIfFree()
    {
        if (!IsPanelBlocked) StartTopPanelAnimation(IsVisible);
    }

    private void StartTopPanelAnimation(bool show)
    {
        if (_isVisible == show || _adjusted) return;
        _isVisible = show;
        _topPanelPosition?.Kill(complete: true);
        var end = Rect.AnchoredPosition + new Vector2(0, show ? -Rect.Size.Y : Rect.Size.Y);
        _topPanelPosition = World.Tweens.To(() => Rect.AnchoredPosition, position => Rect.AnchoredPosition = position, end, SlideTime)
            .Ease(Ease.InOutBack).On(this);
    }
}
