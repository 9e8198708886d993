using System.Numerics;
using Game.Assets;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>
/// Shows how much of an item the player has. Items that are still flying to the counter aren't included yet. The counter's owner has to
/// call <see cref="Animate"/> in every frame.
/// </summary>
public class UICounter : UiPanel<Popup>, IFlyingItemConsumer
{
    private const float FlashIn = 0.1f, FlashOut = 0.5f, SpinTime = 0.5f, HopScale = 1.12f;

    [SceneField] private Slider? _progressSlider = null;
    [SceneField] private Image? _effectLight = null;

    private HudSettings _settings = null!;
    private AutoAdjustText? _autoAdjustText;
    private long _startedVisibleValue;
    private long _labelValue = -1;
    private bool _isAnimating;
    private float _animationTime;
    private long _toAdd;
    private Tween? _lightFx;
    private Tween? _rotateFx;
    private float _spinAngle;

    /// <summary>The counter's icon, on which flying items land.</summary>
    [SceneField] public RectTransform LandTransform { get; private set; } = null!;
    [SceneField] public Label? Label { get; private set; }

    public Sprite? ResourceSprite { get; private set; }
    public Item Item { get; private set; } = null!;
    public long VisibleValue { get; protected set; }

    /// <summary>Whether the counter still waits for items, which are flying to it or held back by a popup.</summary>
    public bool InProcess => _toAdd > 0;

    public virtual bool HasFiller => _progressSlider is not null;
    public virtual long CurrentValue => Inventory.Items.GetAmount(Item);
    public virtual long MaxValue => Inventory.GetLimit(Item);

    protected static ItemInventory Inventory => GameManager.GameArea.Inventory;

    public virtual UICounter Initialize(Item item)
    {
        Item = item;
        ResourceSprite = LandTransform.Object.Get<Image>()?.Sprite;
        _settings = GameManager.UiSettings.HudSettings;
        _autoAdjustText = Label?.Object.Get<AutoAdjustText>();
        VisibleValue = CurrentValue;
        UpdateFiller(force: true);
        return this;
    }

    public virtual void PrepareAmount(long amount)
    {
        _isAnimating = false;
        _toAdd += amount;
        VisibleValue = CurrentValue - _toAdd;
    }

    public virtual void ConsumePartialAmount(long amount)
    {
        VisibleValue += amount;
        _toAdd -= amount;
        if (_effectLight is null) return;
        Flash(_effectLight);
        Spin();
    }

    public virtual void Animate(float dt)
    {
        RefreshAnimation(dt);
        if (VisibleValue != _labelValue)
        {
            _labelValue = VisibleValue;
            if (_autoAdjustText is not null) _autoAdjustText.Refresh(GetCounterText());
            else Label?.Text = GetCounterText();
        }
        UpdateFiller(force: false);
    }

    protected virtual string GetCounterText() => Math.Max(VisibleValue, 0).FormatCounterText();

    protected virtual void UpdateFiller(bool force)
    {
        if (_progressSlider is null) return;
        var fill = GetFill(VisibleValue);
        if (force || IsSeenToDiffer(_progressSlider.Value, fill)) _progressSlider.Value = fill;
    }

    protected float GetFill(long value) => MaxValue is var max and not 0 ? Math.Clamp((float)value / max, 0, 1) : 0;

    protected static bool IsSeenToDiffer(float fill, float other) => (int)(fill * 1000) != (int)(other * 1000);

    /// <summary>Moves the shown value towards the inventory's amount, unless the counter still waits for items.</summary>
    protected void RefreshAnimation(float dt)
    {
        if (_toAdd != 0) return;
        var target = CurrentValue;
        if (!_isAnimating)
        {
            if (target == VisibleValue) return;
            (_animationTime, _startedVisibleValue) = (0, VisibleValue);
        }
        _animationTime += dt;
        _isAnimating = _animationTime < _settings.CounterAnimationDuration;
        var way = HudSettings.CounterAnimation(_animationTime / _settings.CounterAnimationDuration);
        VisibleValue = _isAnimating ? (long)(_startedVisibleValue + way * (target - _startedVisibleValue)) : target;
    }

    private void Flash(Image light)
    {
        _lightFx?.Kill();
        light.Enabled = true;
        _lightFx = World.Tweens.Sequence()
            .Append(FadeTo(1, FlashIn))
            .Append(FadeTo(0, FlashOut))
            .Call(() => light.Enabled = false)
            .On(light);

        Tween FadeTo(float alpha, float seconds) =>
            World.Tweens.To(() => light.Color, color => light.Color = color, Color.White.WithAlpha(alpha), seconds);
    }

    /// <summary>Turns the icon round once, like a coin. If the last turn isn't over, the new one goes on from the current angle.</summary>
    private void Spin()
    {
        _rotateFx?.Kill();
        var from = _spinAngle % 360;
        _rotateFx = World.Tweens.Run(t =>
        {
            _spinAngle = float.Lerp(from, 360, t);
            LandTransform.LocalEuler = new(0, _spinAngle % 360, 0);
            LandTransform.LocalScale = new Vector3(float.Lerp(HopScale, 1, t));
        }, SpinTime).On(LandTransform);
    }
}
