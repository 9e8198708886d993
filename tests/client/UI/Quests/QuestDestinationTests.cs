/*
 * Checks where a quest's go button leads: to a popup, a building, a cat or a spot in the town. Go
 * looks for a fitting open quest in the town's data, places it in the first row of the quest
 * screen and clicks its button; Opens does the same and waits for the expected popup. For counters
 * that no quest uses, the tests call the handler from QuestDestinations.QuestCountersLookup
 * themselves. The results are read from the view's selection, the shown popup or the camera.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Gameboard.Cats;
using Game.GameCamera;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.Quests;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Shared.GameArea.Buildings;
using Shared.GameArea.Quests.Counters;

namespace ClientTests;

public sealed class QuestDestinationTests : IDisposable
{
    private readonly TestTown _town = new(days: 3);

    public void Dispose() => _town.Dispose();

    private Building? Selected => _town.View.SelectedBuilding?.Unit;

    [Fact]
    public void Every_kind_of_quest_but_a_group_has_a_destination()
    {
        var kinds = typeof(QuestCounter).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(QuestCounter)));
        // Reflection finds the subclasses of QuestCounter in its assembly, so a new kind of
        // counter without an entry in the lookup fails here. Only CompleteSubQuests may lack one.
        Assert.Equal([typeof(CompleteSubQuests)], kinds.Except(QuestDestinations.QuestCountersLookup.Keys));
    }

    [Fact]
    public void Go_opens_the_screen_on_which_a_quest_is_done()
    {
        Opens<CompleteTh, ThBriefingPopup>();
        Opens<GatherResource, ThBriefingPopup>();
        Opens<CollectResource, ThBriefingPopup>(counter => counter.Model == _town.Area.Config.CoinItem);
        Opens<HaveResource, ThBriefingPopup>(counter => counter.Model.ResourceItem == _town.Area.Config.CoinItem);
        var food = _town.Area.Config.FoodItem;
        // Gives exactly the lowest feeding cost among the cats. Only a cat with that cost can then
        // be fed, and the button has to find one.
        _town.SetOwned(food, _town.Area.Cats.Min(cat => cat.Level.FeedCost.GetAmount(food)));
        Assert.True(Opens<UpgradeCatLevel, CatViewPopup>().Content.Cat!.Level.CanFeed());

        // No quest of the design data asks for the best cat, so call its handler directly.
        var (cat, best) = (_town.Area.Cats[^1].Data, new UpgradeBestCatLevel());
        best.Setup(new Dictionary<QuestCounter.ParamType, object> { [QuestCounter.ParamType.Model] = cat });
        // The cat popup from the step before must be gone, or UntilShown could return it with the
        // wrong cat.
        _town.CloseDialogs();
        QuestDestinations.QuestCountersLookup[typeof(UpgradeBestCatLevel)](best);
        Assert.Same(cat, _town.UntilShown<CatViewPopup>().Content.Model);

        var shop = Opens<UpgradeBuilding, ShopPopup>(
            counter => counter.Model is { } model && _town.Area.Buildings.GetBuildingsByModel(model) is []);
        Assert.NotEqual(ShopPopup.Page.Offers, shop.CurrentPage);
    }

    [Fact]
    public void Go_leads_to_what_can_be_done_soonest()
    {
        // Without food the cats cannot be told apart by who can be fed, which leaves the level to
        // decide.
        _town.SetOwned(_town.Area.Config.FoodItem, 0);
        var lowest = _town.Area.Cats.Min(cat => cat.Level.Value);
        // Guards the test itself: if the cats were all on one level, the comparison below would
        // prove nothing.
        Assert.Contains(_town.Area.Cats, cat => cat.Level.Value > lowest);
        // Repeated so that a choice that varies from click to click cannot pass by luck.
        for (var time = 0; time < 5; time++)
        {
            Assert.Equal(lowest, Opens<UpgradeCatLevel, CatViewPopup>().Content.Cat!.Level.Value);
            _town.CloseDialogs();
        }

        var ready = _town.Area.Buildings.First(building =>
            building.State is { IsUnderConstruction: false, NextUpgrade: { } next } && _town.Area.CheckRequirements(next.Requirements));
        // Owning the exact price makes at least this building upgradable. The handler may select
        // another one, as long as it can be upgraded now.
        foreach (var price in ready.State.NextUpgrade!.Price!) _town.SetOwned(price.Item!, price.Amount);
        for (var time = 0; time < 5; time++)
        {
            QuestDestinations.QuestCountersLookup[typeof(UpgradeBuilding)](new UpgradeBuilding());
            _town.Run(seconds: 1);
            Assert.True(Selected!.CanUpgradeBuilding().IsSuccess);
        }
    }

    [Fact]
    public void Go_leads_to_the_place_in_the_town()
    {
        // No quest of the design data asks to spend anything, so call its handler directly.
        QuestDestinations.QuestCountersLookup[typeof(SpentResource)](new SpentResource());
        // Spending has no screen of its own, so the handler must not open one.
        Assert.False(_town.Game.UI.AnyPopupOpen());
        Go<UpgradeBuilding>(counter => counter.Model?.Name == "TownHall");
        Assert.Equal("TownHall", Selected?.Item.Name);
        Go<CollectResource>(counter => counter.Model == _town.Area.Config.FoodItem);
        Assert.Same(_town.Area.Buildings.FoodFactory, Selected);
        Go<HaveResource>(counter => counter.Model.Name == "Barn");
        Assert.Equal("Barn", Selected?.Item.Name);
        Go<MoveBuilding>();
        Assert.True(Selected?.Item.IsMovable);
        Assert.Contains("comes loose", string.Join(' ', _town.Texts()));
        Go<RotateBuilding>();
        Assert.True(Selected?.Item.IsRotatable);

        // An expansion that is already unlocked would leave no darkness object to look for, so the
        // quest must be for a locked one.
        var land = Go<UnlockExpansion>(counter => !_town.Area.ExpansionManager.GetExpansion(counter.Model)!.IsUnlocked).Model;
        var point = _town.Area.ExpansionManager.GetExpansion(land)!.GetDarknessObject()!.Object.GetInteractableTransform(out _).Position;
        _town.Run(seconds: 1);
        // Both heights are set to 0, so only the distance on the ground counts. Up to 8 units off
        // is accepted.
        Assert.InRange(Vector3.Distance(point with { Y = 0 }, CameraManager.CameraTargetGround() with { Y = 0 }), 0, 8);
    }

    [Fact]
    public void The_go_button_follows_a_cat_with_a_minigame_or_an_ad()
    {
        _town.CloseDialogs();
        _town.AskForMinigame("WishGame");
        Go<CompleteMinigame>();
        Assert.NotNull(_town.View.SelectedCat?.Unit.CurrentMinigame);

        // No quest of the design data asks for an ad, so call its handler directly.
        _town.PlayUntil(() => _town.View.Cats.Any(cat => cat.IsAdsIndicatorVisible), seconds: 600);
        QuestDestinations.QuestCountersLookup[typeof(ViewAdvertise)](new ViewAdvertise());
        _town.Run(seconds: 0.5);
        Assert.True(_town.View.SelectedCat?.IsAdsIndicatorVisible);

        // The ad hides this cat's game, so the button has to lead to another cat.
        var busy = _town.View.SelectedCat!;
        // The null entry asks for a game without naming a cat, which happens in each run. The busy
        // cat is given one only if it has none, so that it is a tempting wrong answer.
        foreach (var cat in (CatObject?[])[busy, null])
            if (cat?.Unit.CurrentMinigame is null) _town.AskForMinigame("WishGame", cat);
        for (var click = 0; click < 10; click++)
        {
            QuestDestinations.QuestCountersLookup[typeof(CompleteMinigame)](new CompleteMinigame());
            _town.Run(seconds: 0.5);
            Assert.True(_town.View.SelectedCat is { } found && found != busy);
        }
    }

    private TPopup Opens<TCounter, TPopup>(Func<TCounter, bool>? fits = null) where TCounter : QuestCounter where TPopup : Popup
    {
        Go(fits);
        return _town.UntilShown<TPopup>();
    }

    /// <summary>Puts a quest of the design data into the first row, and clicks its button.</summary>
    private TCounter Go<TCounter>(Func<TCounter, bool>? fits = null) where TCounter : QuestCounter
    {
        var quest =
            _town.Area.Quests.First(quest => !quest.IsCompleted && quest.Counter is TCounter counter && fits?.Invoke(counter) != false);
        QuestsTests.Open(_town);
        _town.Click("DailyTab");
        // Binds the existing row to the chosen quest, so the test need not depend on which quests
        // the screen lists.
        _town.Find("QuestPanel_0")!.Object.Get<QuestPanel>()!.Setup(quest);
        _town.Click("QuestPanel_0/GotoButton");
        _town.Run(seconds: 0.5);
        // The quest screen has to close by itself, or it would cover the place the button leads
        // to.
        Assert.Null(_town.Shown<QuestsPopup>());
        return (TCounter)quest.Counter!;
    }
}
