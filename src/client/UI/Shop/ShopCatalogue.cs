/*
 * Turns a shop page into the ordered models for its cards, computed from the town's state at the
 * moment of the call. The element type depends on the page, and each card casts its model to the
 * type it expects, so a page and its card must be changed together.
 */
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Shop;

/// <summary>What each page of the shop lists, and in which order.</summary>
public static class ShopCatalogue
{
    /// <summary>
    /// The buildings page leaves out what the town already has, while decorations stay listed and
    /// can be bought repeatedly. Any page without an arm of its own gets the premium packs.
    /// </summary>
    public static IEnumerable<object> Models(GameAreaState area, ShopPopup.Page page) => page switch
    {
        ShopPopup.Page.Offers => area.OffersManager.Offers.OrderBy(offer => area.OffersManager.GetDiscountPrice(offer).Amount),
        ShopPopup.Page.Buildings => Buildings(area, model => !IsDecoration(model) && area.Buildings.GetBuildingCount(model) == 0),
        ShopPopup.Page.Decorations => Buildings(area, IsDecoration),
        ShopPopup.Page.Food => Refills(area, ExchangeType.FillFood),
        ShopPopup.Page.Materials => Refills(area, ExchangeType.FillMaterial),
        _ => area.PurchaseManager.PremiumItems,
    };

    private static bool IsDecoration(BuildingItem model) => model.ItemCategory == ItemCategory.Decoration;

    /// <summary>
    /// Buildings that can be built now come first, and cat houses after other buildings. Within these groups, the cheapest come first.
    /// </summary>
    private static IEnumerable<BuildingItem> Buildings(GameAreaState area, Func<BuildingItem, bool> isListed) => area.Config.Buildings
        .Where(isListed)
        .OrderBy(model => !area.CheckRequirements(model.InitialState.Requirements))
        .ThenBy(model => model.ItemCategory == ItemCategory.CatHouse)
        .ThenBy(model => model.InitialState.Price is { } price ? area.ConvertToPremiumAmount(price) : 0);

    /// <summary>
    /// Smallest refill first. OfType drops the refills for which no info could be made (null), and
    /// those styled Hide are removed after that.
    /// </summary>
    private static IEnumerable<ExchangeResourceInfo> Refills(GameAreaState area, ExchangeType type) => area.Config.Exchange
        .Where(exchange => exchange.Type == type)
        .OrderBy(exchange => exchange.FillPercentage)
        .Select(exchange => exchange.GetExchangeResourceInfo(area))
        .OfType<ExchangeResourceInfo>()
        .Where(info => info.Style != ExchangeResourceInfo.VisualStyle.Hide);
}
