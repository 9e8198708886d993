using Game.Assets;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.IAP;

namespace Game.UI.Shop;

/// <summary>Helpers for the screens that sell packs.</summary>
public static class PackExtensions
{
    /// <summary>The tokens of the one cat that a special pack brings.</summary>
    public static ItemAmount GetToken(this IAPData pack) => pack.Items.Single(item => item.Item?.ItemCategory == ItemCategory.Token);

    /// <summary>Whether the currency's code has to be shown, because its sign is unknown or missing in the label's font.</summary>
    public static bool NeedsCurrencyCode(this IapItem item, Label label)
    {
        var font = label.Font ?? label.World.Canvases.Theme.DefaultFont;
        return !CurrencyHelper.TryGetCurrencySymbol(item.IsoCurrencyCode, out var symbol) || !symbol.All(letter => font.Has(letter));
    }

    public static void ShowPrice(this Label label, IapItem item) => label.Text = item.GetLocalizedPrice(item.NeedsCurrencyCode(label));

    /// <summary>The text of a sale badge; null without a discount.</summary>
    public static string? SaleText(int discount) => discount > 0 ? $"{discount}%" : null;

    public static SceneObject? LoadPreview(this AssetRef prefab) => prefab.HasValue ? prefab.Load() as SceneObject : null;

    /// <summary>Shows a copy of the preview in the image's place, or the sprite if there is no preview.</summary>
    public static void ShowPreview(this Image image, SceneObject? preview, Sprite? sprite)
    {
        image.Transform.DestroyAllChildren();
        image.Show(preview is null ? sprite : null);
        if (preview?.Copy(image.Object) is not { } copy) return;
        copy.Transform.LocalPosition = default;
        copy.SetActive(true);
    }
}
