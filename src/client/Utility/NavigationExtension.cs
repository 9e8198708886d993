using Game.Gameboard;
using Game.Managers;
using Game.UI.Shop;
using Shared.GameArea.Items;

namespace Game.Utility;

public static class NavigationExtension
{
    /// <summary>Selects a building of this model in the town. If the town has none, opens the shop at the model.</summary>
    /// <param name="lowerLevel">Whether to select the building with the lowest level instead of the highest, if there are several.</param>
    public static void Go(this BuildingItem? buildingModel, bool lowerLevel)
    {
        if (buildingModel is null) return;
        var buildings = GameManager.GameArea.Buildings.GetBuildingsByModel(buildingModel);
        var chosen = lowerLevel ? buildings.MinBy(building => building.State.Level) : buildings.MaxBy(building => building.State.Level);
        if (chosen is null) _ = ShopPopup.TryOpen(ShopPopup.Page.Buildings, buildingModel, force: false).HandleErrors();
        else chosen.GetObject().SelectBuilding();
    }
}
