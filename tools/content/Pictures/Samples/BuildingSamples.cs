/*
 * Samples of the popups about buildings, from the buttons around a selected one to upgrades and
 * missing resources. Each looks in the played town for a building, a piece of land or a cat in the
 * right state, and some change the town first to get that state. Some open their popup directly,
 * others only select or move a building and leave the opening to the game. Where the state may be
 * missing, either a fallback is shown or the number of played days is lowered.
 */
using Game.Gameboard;
using Game.Managers;
using Game.UI.Buildings;
using Game.UI.Buildings.Indicators;
using Game.UI.Dialogs;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Moxa.Content.Pictures.Samples;

internal static class BuildingSamples
{
    private static GameAreaState GameArea => GameManager.GameArea;
    private static BuildingObject InView => BubbleSamples.Target.Get<BuildingObject>()!;

    internal static class ActionButtons
    {
        /// <summary>
        /// Selecting the building makes the game open the buttons. The finished task says nothing
        /// about the popup, so PopupShot waits until the popup is shown.
        /// </summary>
        [Sample<BuildingActionButtonsPopup>]
        private static Task Default()
        {
            (GameArea.Buildings.FoodFactory ?? GameArea.Buildings.TownHall).GetObject().SelectBuilding();
            return Task.CompletedTask;
        }
    }

    internal static class Name
    {
        [Sample<BuildingNamePopup>]
        private static Task Default()
        {
            GameArea.Buildings.CatHouses[0].GetObject().SelectBuilding();
            return Task.CompletedTask;
        }
    }

    internal static class EditButtons
    {
        [Sample<BuildingEditButtonsPopup>(Days = 2)]
        private static Task Default()
        {
            // First throws if no building in the town can be both moved and rotated.
            var house = GameArea.Buildings.First(building => building.Item is { IsMovable: true, IsRotatable: true }).GetObject()!;
            // Ends a move of this house before the next line begins one.
            house.Area.StopMoving(house);
            house.Area.MoveBuilding(house, animateGridAppearing: false);
            return Task.CompletedTask;
        }
    }

    internal static class Hold
    {
        /// <summary>
        /// Closed is cleared once the popup is there, so that closing the sample sets off nothing
        /// further.
        /// </summary>
        [Sample<ActivateEditBuildingPopup>]
        private static async Task Default() => (await ActivateEditBuildingPopup.TryOpen(InView)).Closed = null;
    }

    internal static class Indicator
    {
        [Sample<BuildingsIndicatorPopup>]
        private static async Task Default() => await BuildingsIndicatorPopup.TryOpen(GameArea.Buildings.TownHall.GetObject()!);
    }

    internal static class Expansion
    {
        /// <summary>
        /// Two days instead of the usual 30, so that there is probably land left to unlock.
        /// </summary>
        [Sample<ExpansionPopup>(Days = 2)]
        private static async Task Default()
        {
            // The fallback serves both when no expansion is current and when the current one has
            // no darkness object.
            var darkness = GameArea.ExpansionManager.Current?.GetDarknessObject() ?? DarkenLastLand();
            // The popup belongs to a place in the world, so the camera has to go there for the
            // popup to be in the picture.
            GameManager.Instance.Cameras.TransitionToPosition(darkness.Object.GetInteractableTransform(out _).Position, 0.1f);
            await ExpansionPopup.TryOpen(darkness);
        }

        /// <summary>Covers the last expansion with darkness again, because a town that has been played for long has none left.</summary>
        private static DarknessObject DarkenLastLand()
        {
            // The highest id counts as the last land: of 3, 7 and 5 it is 7.
            var land = GameArea.ExpansionManager.Expansions.MaxBy(expansion => expansion.Data.ExpansionId)!;
            var root = GameManager.Instance.GameAreaObject.DarknessRoot;
            var darkness = BoardObjectExtention.InstantiateAndGetComponent<DarknessObject>(land.Data.DarknessPrefab, root, land.Data.Name)!;
            darkness.Setup(land);
            // Comes after Setup, so that the popup is opened by the sample's own TryOpen and not
            // already here.
            darkness.HideExpansionPopup();
            return darkness;
        }
    }

    internal static class Upgrade
    {
        [Sample<BuildingUpgradePopup>]
        private static async Task TownHall() => await BuildingUpgradePopup.TryOpen(GameArea.Buildings.TownHall!);

        /// <summary>
        /// Wants a building that has a next level but doesn't meet the requirements for it.
        /// </summary>
        [Sample<BuildingUpgradePopup>]
        private static Task Requirement() =>
            Open(building => !building.IsMaxLevelReached && !building.CanUpgradeBuilding().IsRequirementsSuccess);

        [Sample<BuildingUpgradePopup>]
        private static Task Progress()
        {
            // Null if nothing can be upgraded now. The sample then starts no upgrade and still
            // opens a popup.
            var ready = GameArea.Buildings.FirstOrDefault(unit => !unit.IsMaxLevelReached && unit.CanUpgradeBuilding().IsSuccess);
            if (ready is not null) GameManager.Instance.StateProcessor.Update(new BuildingState.Upgrade(ready));
            // Searches all buildings again instead of using the one above, and takes the first
            // whose state is not working.
            return Open(building => !building.State.IsWorking);
        }

        /// <summary>
        /// The level must be above 1 to leave out buildings that are at their last level while
        /// still at level 1.
        /// </summary>
        [Sample<BuildingUpgradePopup>]
        private static Task LastLevel() => Open(building => building is { IsMaxLevelReached: true, State.Level: > 1 });

        /// <summary>
        /// Falls back to the town hall, so a popup opens even if no building suits; the picture
        /// then shows the town hall's state instead of the wanted one.
        /// </summary>
        private static async Task Open(Func<Building, bool> isSuitable) =>
            await BuildingUpgradePopup.TryOpen(GameArea.Buildings.FirstOrDefault(isSuitable) ?? GameArea.Buildings.TownHall!);
    }

    internal static class Shortage
    {
        [Sample<NotEnoughResourcesPopup>]
        private static Task Coins() => Open(GameArea.Config.CoinItem);

        [Sample<NotEnoughResourcesPopup>]
        private static Task Premium() => Open(GameArea.Config.PremiumItem);

        [Sample<NotEnoughResourcesPopup>]
        private static Task Fish() => Open(GameArea.Config.FoodItem);

        [Sample<NotEnoughResourcesPopup>]
        private static Task Pearls() => Open(GameArea.Config.PearlsItem);

        /// <summary>
        /// Needs a cat without a house, and First throws if every cat has one. That is why the town
        /// is played for only two days.
        /// </summary>
        [Sample<SuggestUpgradeBuildingPopup>(Days = 2)]
        private static Task Bed() => PopupExtension.OpenUpgradeCatHousePopup(
            GameArea.Config.Cats.First(cat => GameArea.Buildings.GetHouseForCat(cat) is null), handleAccept: null);

        private static async Task Open(Item item)
        {
            // Asks for 20 more than the town owns, so the resource is short in any town: with 500
            // coins the price is 520.
            var price = GameArea.Inventory.GetItemAmount(item).Add(20);
            await NotEnoughResourcesPopup.TryOpen(new([price], funcAccept: null, funcGo: null), force: false);
        }
    }
}
