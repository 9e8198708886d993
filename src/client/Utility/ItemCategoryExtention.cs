/*
 * Picks the shop page for an item category in a single switch; a category without an arm of its
 * own, even an undefined value, gets the Offers page instead of an exception.
 */
using Game.UI.Shop;
using Shared.GameArea.Items;

namespace Game.Utility;

public static class ItemCategoryExtention
{
    /// <summary>The page of the shop that sells items of this category.</summary>
    public static ShopPopup.Page GetShopPage(this ItemCategory category) => category switch
    {
        ItemCategory.None => ShopPopup.Page.Food,
        ItemCategory.Decoration => ShopPopup.Page.Decorations,
        ItemCategory.Currency => ShopPopup.Page.Premium,
        ItemCategory.CatHouse or ItemCategory.Extraction or ItemCategory.Storage => ShopPopup.Page.Buildings,
        _ => ShopPopup.Page.Offers,
    };
}
