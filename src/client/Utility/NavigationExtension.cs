using Game.Gameboard;
using Game.Managers;
using Game.UI.Shop;
using Shared.GameArea.Items;

namespace Game.Utility;

public static class NavigationExtension
{
    /// <summary>Selects a building of this model in the town. Where there is none, the shop shows it.</summary>
    /// <param name="lowerLevel">Of several, takes the one of the lowest level instead of the highest. The first wins a tie.</param>
    public static void Go(this BuildingItem? buildingModel, bool lowerLevel)
    {
        if (buildingModel is null) return;
        var buildings = GameManager.GameArea.Buildings.GetBuildingsByModel(buildingModel);
        var chosen = lowerLevel ? buildings.MinBy(building => building.State.Level) : buildings.MaxBy(building => building.State.Level);
        if (chosen is null) _ = ShopPopup.TryOpen(ShopPopup.Page.Buildings, buildingModel, force: false).HandleErrors();
        else chosen.GetObject().SelectBuilding();
    }
}
