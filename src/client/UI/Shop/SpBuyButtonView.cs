using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>The button that buys a pack. Shows the price and, crossed out, the price without the discount.</summary>
public sealed class SpBuyButtonView : UiComponent
{
    /// <summary>
    /// The angle, in degrees, of the lines that cross out a price of this width. Over a wider price, the lines lie flatter.
    /// </summary>
    private const float CrossWidth = 150, CrossAngle = 17;

    [SceneField] private int _minPurchaseButtonWidth = 650;
    [SceneField] private AutoAdjustText _oldPrice = null!;
    [SceneField] private AutoAdjustText _discountPrice = null!;
    [SceneField] private RectTransform _firstOldPriceLine = null!;
    [SceneField] private RectTransform _secondOldPriceLine = null!;

    public void Setup(IapItem item)
    {
        _oldPrice.Object.SetActive(item.Model.Discount > 0);
        _oldPrice.Setup(item.GetLocalizedWithoutDiscount(item.NeedsCurrencyCode(_oldPrice.Text)));
        var angle = CrossWidth / _oldPrice.Size.X * CrossAngle;
        (_firstOldPriceLine.LocalEuler, _secondOldPriceLine.LocalEuler) = (new(0, 0, angle), new(0, 0, -angle));
        _discountPrice.Setup(item.GetLocalizedPrice(item.NeedsCurrencyCode(_discountPrice.Text)));
        var wanted = Object.Get<Row>()!.Measure(float.PositiveInfinity).X;
        Rect.SetSize(Rect.Size with { X = Math.Max(_minPurchaseButtonWidth, wanted) });
    }
}
