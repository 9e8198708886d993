using ClientTests;
using Game.Gameboard;
using Game.Gameboard.Cats;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Quests;
using Game.UI.Shop;
using Game.UI.TreasureHunting.SelectTeam;
using Game.Utility;
using Moxa.Content.Playing;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Quests;

namespace PlaythroughTests.Habits;

/// <param name="Run">Returns whether the errand has reached its goal. Called while no screen is open, and may leave some open.</param>
public sealed record Errand(string Name, Func<bool> Run);

/// <summary>One thing that the player does whenever they can, and the ways through the screens that several habits share.</summary>
public abstract class Habit(ClickingPlayer player)
{
    protected ClickingPlayer Player { get; } = player;
    protected TestTown Town => Player.Town;
    protected Hand Hand => Player.Hand;
    protected GameAreaState Area => Town.Area;
    protected Choices Choices => new(Area);

    /// <returns>Null when there is nothing to do.</returns>
    public abstract Errand? Choose();

    protected bool Click(Building building) => Hand.Click(building.GetObject()!.Object);

    /// <summary>Clicks again if the bubble, which moves with its cat, has slipped away from the pointer.</summary>
    protected bool ClickBubble(CatObject cat) => Town.BubbleOf(cat) is { } bubble && Hand.Wait(() =>
    {
        if (!bubble.IsAlive || bubble.IsClosing || bubble.IsClosed || Player.TopPopup is not null) return true;
        if (Hand.LookAt(cat.Transform.Position) && bubble is { IsAlive: true, IsOpened: true }) Hand.Snatch(bubble.Rect);
        return false;
    }, seconds: 15, "bubble");

    protected bool OpenCard(CatData cat) => Hand.Click("ArchCotopedialBTN") && Hand.Click($"CatopediaItem_{cat.Name}")
        && Hand.Wait(() => Town.Shown<CatViewPopup>() is not null);

    protected bool OpenQuests(Quest quest) =>
        Hand.Click<QuestButton>(_ => true) && Hand.Click(quest.IsDailyQuest ? "QuestsPopup/DailyTab" : "QuestsPopup/StoryTab");

    protected bool OpenShop(ShopPopup.Page page) => Hand.Click("ArchShopBTN") && Hand.Click($"ShopPopup/Tab{page}")
        && Hand.Wait(() => Town.Shown<ShopPopup>() is { IsReady: true }, seconds: 10);

    protected bool Buy(BuildingItem item, BuildingParams place) =>
        OpenShop(item.ItemCategory.GetShopPage()) && Hand.Click($"ShopPopup/{item.Name}/BtnBuy") && PutDown(place)
        && Hand.Wait(() => Area.Buildings.GetBuildingsByModel(item).Any(building => building.Position == place.GridPosition));

    protected bool Upgrade(Building building) =>
        Click(building) && Hand.Click("BuildingActionButtonsPopup_Instance/UpgradeButton")
        && Hand.Click("BuildingUpgradePopup/UpgradeButton") && Hand.Wait(() => building.State.IsUnderConstruction);

    /// <summary>Rotates the building that is being placed, moves it to its place and confirms.</summary>
    protected bool PutDown(BuildingParams place)
    {
        if (!Hand.Wait(() => Player.TopPopup is BuildingEditButtonsPopup { IsOpened: true })) return false;
        var held = Town.View.EditableBuilding!;
        while (held.Interaction.EditRotation != place.GridRotation)
            if (!Hand.Click("BuildingEditButtonsPopup/RotateButton")) return false;
        var cells = held.GetGridBoundsFrom(place.GridPosition, place.GridRotation);
        for (var click = 0; click < 5 && held.Interaction.EditGridBounds != cells; click++)
            Hand.ClickLand(Town.View.GetWorldPosition(cells));
        return Hand.Wait(() => held.Interaction.EditGridBounds == cells) && Hand.Click("ConfirmBuildingButton");
    }

    /// <summary>Chooses a team in the open briefing, and starts the hunt or the dungeon run.</summary>
    protected bool SetOut(IEnumerable<Cat> team) =>
        Hand.Click("TeamButton")
        && team.All(cat => Hand.Click<ChooseCatView>(card => card.CatContent.Model == cat.Data))
        && Hand.Click("ThSelectTeamPopup/ButtonGreen") && Hand.Wait(() => Town.Board.IsRunning);
}
