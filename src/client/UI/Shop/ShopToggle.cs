/*
 * Sizes a shop tab by whether it is on: a state change animates towards the size from GetSize,
 * while enabling applies that size at once.
 */
using System.Numerics;
using Game.Localization;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;

namespace Game.UI.Shop;

/// <summary>A tab of the shop. The selected tab grows until its label fits.</summary>
public sealed class ShopToggle : UiSelectable
{
    private Tween? _resizing;

    private ShopToggleGroup? Group => ToggleGroup as ShopToggleGroup;
    private LText Label => field ??= Object.InChildren<LText>(inactive: true)!;

    public override void SetState(SelectableState state)
    {
        base.SetState(state);
        if (!IsRunning || Group is not { } group) return;
        // The running tween must end first, or two tweens would write different sizes to the same
        // Rect.
        _resizing?.Kill();
        _resizing = World.Tweens.To(() => Rect.Size, Rect.SetSize, GetSize(group), group.AnimationDuration).On(this);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Group is null) Log.Error($"Cannot find ShopToggleGroup for ({Object.Name})");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _resizing?.Kill();
        // No animation here: OnDisabled may have stopped a tween halfway, so the tab takes its
        // full size directly.
        if (Group is { } group) Rect.SetSize(GetSize(group));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _resizing?.Kill();
    }

    /// <summary>
    /// With the group's default values, a selected tab whose label prefers 300 is 380 + (300 - 240)
    /// = 440 wide; a label of 240 or less leaves it at 380.
    /// </summary>
    private Vector2 GetSize(ShopToggleGroup group) => IsOn
        ? new(group.DefaultToggleWidth + Math.Max(0, Label.Script!.PreferredWidth - group.MinLabelWidth), group.MaxToggleHeight)
        : new(group.MinToggleWidth, group.MinToggleHeight);
}
