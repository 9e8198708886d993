/*
 * Supplies the picture, the amount and the hold condition, while the base class moves the panel
 * over its anchor and destroys it once the flying time is over and the condition is false.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>A picture and an amount that rise from a tile.</summary>
public sealed class FlyingItemAmountPanel : FlyingPanel
{
    [SceneField] private Image _item = null!;
    [SceneField] private Label _amount = null!;
    [SceneField] private float _flyingDuration = 2;

    private Func<bool>? _wasHoldHandler;

    protected override bool IsTilePinned => true;
    protected override float FlyingDuration => _flyingDuration;
    protected override bool WasHold => _wasHoldHandler?.Invoke() ?? false;

    public void Setup(Transform anchor, Sprite sprite, long amount, Func<bool> wasHold)
    {
        // Resets the time and the offset, so CalculateOffset has an effect only when it is called
        // after this.
        Setup(anchor);
        _item.Sprite = sprite;
        _amount.Text = $" +{amount}";
        _wasHoldHandler = wasHold;
    }
}
