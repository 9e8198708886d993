using Game.Gameboard;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Quests.Counters;
using Shared.Utilities;

namespace Game.UI.Quests;

/// <summary>
/// What the go button of a quest does after closing the quests, by the type of the quest's counter. Every type needs an entry: without
/// one, the button only logs an error.
/// </summary>
public static class QuestDestinations
{
    private const float CameraTime = 1;

    /// <summary>The height of a text below the selected building and its buttons, relative to the middle of the screen.</summary>
    private const float UnderBuildingButtons = -280;

    public static IReadOnlyDictionary<Type, Action<QuestCounter>> QuestCountersLookup { get; } = new Dictionary<Type, Action<QuestCounter>>(
    [
        For<CompleteMinigame>(_ => GotoCompleteMinigame()),
        For<CompleteTh>(_ => OpenBriefing()),
        For<UpgradeCatLevel>(GotoUpgradeCatLevel),
        For<UpgradeBuilding>(GotoUpgradeBuilding),
        For<GatherResource>(_ => OpenBriefing()),
        For<CollectResource>(counter =>
            GotoSource(counter.Model, Area.Buildings.Extractions.Where(building => building.Item.ResourceItem == counter.Model))),
        For<SpentResource>(_ => { }),
        For<HaveResource>(counter => GotoSource(counter.Model.ResourceItem, Area.Buildings.GetBuildingsByModel(counter.Model))),
        For<UpgradeBestCatLevel>(counter => OpenCat(counter.Model)),
        For<RotateBuilding>(_ => SelectToLift(StandingBuildings.Where(building => building.Item.IsRotatable))),
        For<MoveBuilding>(_ => SelectToLift(StandingBuildings.Where(building => building.Item.IsMovable))),
        For<UnlockExpansion>(GotoUnlockExpansion),
        For<ViewAdvertise>(_ => GotoViewAdvertise()),
    ]);

    private static GameManager Game => GameManager.Instance;
    private static GameAreaState Area => GameManager.GameArea;
    private static IEnumerable<Building> StandingBuildings =>
        Area.Buildings.Where(building => !building.IsBlocked && !building.State.IsRuins);

    private static KeyValuePair<Type, Action<QuestCounter>> For<T>(Action<T> go) where T : QuestCounter =>
        new(typeof(T), counter => go((T)counter));

    /// <summary>
    /// Goes to a cat that offers a mini-game. Prefers cats without an ad, because the ad's bubble is shown in place of the mini-game's.
    /// </summary>
    private static void GotoCompleteMinigame()
    {
        var players = Game.GameAreaObject.Cats.Where(cat => cat.Unit.CurrentMinigame is not null).ToList();
        if ((Any(players.Where(cat => !cat.IsAdsIndicatorVisible)) ?? Any(players)) is { } player) Game.GameAreaObject.FindCat(player);
    }

    /// <summary>
    /// Opens the card of the quest's cat. If any cat will do, chooses one that can be fed now or, if there is none, the one with the lowest
    /// level.
    /// </summary>
    private static void GotoUpgradeCatLevel(UpgradeCatLevel counter) => OpenCat(counter.Model
        ?? (Any(Area.Cats.Where(cat => cat.Level.CanFeed()))
            ?? Area.Cats.Where(cat => !cat.Level.IsMaxLevelReached).MinBy(cat => cat.Level.Value))?.Data);

    private static void GotoUpgradeBuilding(UpgradeBuilding counter)
    {
        if (counter.Model is not { } model) SelectToUpgrade(Area.Buildings.Where(building => !building.IsBlocked));
        else if (Area.Buildings.GetBuildingsByModel(model) is [_, ..] owned) SelectToUpgrade(owned);
        else _ = ShopPopup.TryOpen(model.ItemCategory.GetShopPage(), model, force: false).HandleErrors();
    }

    /// <summary>Prefers a building that can be upgraded now, then one under construction, then one that is only too expensive.</summary>
    private static void SelectToUpgrade(IEnumerable<Building> buildings) => SelectAny(buildings
        .GroupBy(building => building.CanUpgradeBuilding() switch
        {
            { IsSuccess: true } => 0,
            _ when building.State.IsUnderConstruction => 1,
            { IsRequirementsSuccess: true } when !building.IsMaxLevelReached => 2,
            _ => 3,
        })
        .OrderBy(group => group.Key).FirstOrDefault()?.AsEnumerable() ?? []);

    /// <summary>If the item is coins, opens the briefing of the next hunt. For all other items, selects a building.</summary>
    private static void GotoSource(Item? item, IEnumerable<Building> producers)
    {
        if (item == Area.Config.CoinItem) OpenBriefing();
        else producers.FirstOrDefault(building => !building.State.IsRuins).GetObject().SelectBuilding();
    }

    private static void GotoUnlockExpansion(UnlockExpansion counter)
    {
        if (Area.ExpansionManager.GetExpansion(counter.Model)?.GetDarknessObject() is { } darkness)
            Game.Cameras.TransitionToPosition(darkness.Object.GetInteractableTransform(out _).Position, CameraTime);
    }

    private static void GotoViewAdvertise()
    {
        if (Game.GameAreaObject.Cats.FirstOrDefault(cat => cat.IsAdsIndicatorVisible) is { } cat) Game.GameAreaObject.FindCat(cat);
    }

    private static void OpenBriefing() => _ = ThBriefingPopup.TryOpen(force: false).HandleErrors();

    /// <summary>Opens the card of a cat, or the Catopedia if the model is null.</summary>
    private static void OpenCat(CatData? model)
    {
        if (model is null) _ = CatopediaPopup.TryOpen(force: true).HandleErrors();
        else CatViewPopup.TryToOpen(model.GetCatStatusInfo());
    }

    /// <summary>Selects a building, and shows a text that explains how to move it, because there is no button for that.</summary>
    private static void SelectToLift(IEnumerable<Building> buildings)
    {
        SelectAny(buildings);
        FlyingTextPopup.OpenPopup(TextParams.Format("ui.binfo.lift"), UnderBuildingButtons, isRefusal: false);
    }

    private static void SelectAny(IEnumerable<Building> buildings) => Any(buildings).GetObject().SelectBuilding();

    private static T? Any<T>(IEnumerable<T> candidates) => candidates.RandomOrDefault();
}
