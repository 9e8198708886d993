/*
 * Drives the shop in a test town by clicks, drags and recorded commands, and checks what was
 * bought, which page is current and where cards stand. FirstDecoration finds something to buy, and
 * PutDown places it through DragTo and confirms it. Balances are set before a purchase, and
 * recording starts before the clicks whose commands are counted. Since the strip moves, tests wait
 * for shop.IsReady before they judge a card's place, unless the movement itself is being tested.
 */
using System.Numerics;
using Game.App;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Game.UI.Shop.ShopElements;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Page = Game.UI.Shop.ShopPopup.Page;

namespace ClientTests;

public class ShopTests
{
    private static List<T> Cards<T>(ShopPopup shop) where T : ShopItemView => shop.Object.AllInChildren<T>();
    /// <summary>
    /// Joins the labels of the shop button that consist of digits only. Without a number on the
    /// button the result is an empty string.
    /// </summary>
    private static string Badge(TestTown town) => string.Concat(town.Texts("ArchShopBTN").Where(text => text.All(char.IsDigit)));

    /// <summary>
    /// Moves the building being placed until the lowest corner of its bounds lies on the cell. The
    /// pointer travels the world distance between the two cells, so it doesn't matter at which
    /// point of the building it takes hold.
    /// </summary>
    private static void DragTo(TestTown town, GridPosition cell)
    {
        town.UntilShown<BuildingEditButtonsPopup>();
        town.Run(0.5);
        var building = town.View.EditableBuilding!;
        var (from, here) = (building.Transform.Position + Vector3.UnitY / 2, building.Interaction.EditGridBounds.Min);
        town.Drag(from, from + town.View.GridToWorld(cell) - town.View.GridToWorld(here));
    }

    /// <summary>
    /// Opens the shop at the decorations and leaves it open, so a caller can click the card at
    /// once. Cards searches the whole popup and not one page, hence the filter by category.
    /// </summary>
    private static BuildingItem FirstDecoration(TestTown town) => Cards<BuildingView>(town.OpenShop(Page.Decorations))
        .Select(card => (BuildingItem)card.Model!)
        .First(model => model.ItemCategory == ItemCategory.Decoration);

    /// <summary>Moves the building that is being placed to the nearest free land, and confirms.</summary>
    private static void PutDown(TestTown town)
    {
        town.UntilShown<BuildingEditButtonsPopup>();
        var held = town.View.EditableBuilding!.Interaction.EditGridBounds;
        // Tries shifts of -6 to 6 cells both ways, 169 in all, and takes the free one with the
        // smallest squared distance: (1, 1) scores 2 and comes before (2, 0) with 4. If none is
        // free, First throws and the test fails.
        var free = (
            from x in Enumerable.Range(-6, 13)
            from y in Enumerable.Range(-6, 13)
            let cell = new GridPosition(held.Min.X + x, held.Min.Y + y)
            where town.View.GridCells.IsAreaFree(new(cell, new GridPosition(held.Max.X + x, held.Max.Y + y)))
            orderby x * x + y * y
            select cell).First();
        // A shift of zero scores lowest, so a building that already stands on free land stays
        // where it is.
        if (free != held.Min) DragTo(town, free);
        town.Click("ConfirmBuildingButton");
    }

    [Fact]
    public void A_house_is_bought_once_and_a_refusal_leaves_the_buttons_usable()
    {
        using var town = new TestTown();
        var purchases = town.RecordCommands<Building.Purchase>();
        town.OpenShop();
        town.Click("ShopPopup/HouseLight/BtnBuy");
        DragTo(town, new(26, 22));

        var coins = town.Area.CurrentCoins;
        // A negative amount takes items away: here the whole balance, so that the purchase is
        // refused.
        town.Do(new AdminAddItems(coins.Select(-coins.Amount)));
        town.ExpectsErrors = true;
        town.Click("ConfirmBuildingButton");
        town.Run(0.5);
        Assert.Empty(purchases);

        town.Do(new AdminAddItems(coins));
        // The same button must work again after the refusal, with the building still being placed.
        town.Click("ConfirmBuildingButton");
        town.Until(() => town.View.EditableBuilding is null);
        Assert.Equal("HouseLight", Assert.Single(purchases).Building.Item.Name);
        town.OpenShop();
        // The house can be bought once, so its card must be gone from the shop.
        Assert.Null(town.Find("ShopPopup/HouseLight"));
    }

    /// <summary>
    /// The second click falls on the same pixel after 0.1 or 0.3 seconds, when the house is already
    /// being placed. It must not move the house.
    /// </summary>
    [Theory, InlineData(0.1), InlineData(0.3)]
    public void A_double_click_on_a_price_leaves_the_building_where_it_is_offered(double pause)
    {
        using var town = new TestTown();
        town.OpenShop();
        town.Click("ShopPopup/HouseLight/BtnBuy");
        var house = town.View.EditableBuilding!;
        var offered = house.Interaction.EditGridBounds;
        town.Run(pause);
        town.ClickPixel(town.Hand.Pointer);
        town.Run(0.5);
        Assert.Equal(offered, house.Interaction.EditGridBounds);
    }

    [Fact]
    public void Tabs_follow_the_strip_and_a_locked_card_leads_to_what_it_needs()
    {
        using var town = new TestTown();
        var shop = town.OpenShop();
        // A new town has no offers, so their tab must be absent.
        Assert.Equal((Page.Buildings, null), (shop.CurrentPage, town.Find("TabOffers")));
        town.Click("TabPremium");
        town.Until(() => shop.IsReady);
        Assert.Equal(Page.Premium, shop.CurrentPage);
        // Finding the notice proves only that it is active; a clickable point proves that it is in
        // view and uncovered.
        Assert.NotNull(town.ClickablePoint(town.Find("ShopPopup/NoPacks")!));

        // Click scrolls the strip to the card by itself, so the current page must change from
        // Premium to Buildings without a click on a tab.
        town.Click("ShopPopup/HouseLight/BtnInfo");
        Assert.Equal(Page.Buildings, shop.CurrentPage);
        // The card needs this time to turn over. Find sees active objects only, so null means that
        // the buy button on the front is hidden.
        town.Run(0.7);
        Assert.Null(town.Find("ShopPopup/HouseLight/BtnBuy"));
        Assert.NotEmpty(town.Texts("ShopPopup/HouseLight/Back"));

        // The town has no barn yet, so the refill leads to the barn's card, and that card leads to the town hall.
        town.Click("ShopPopup/FishRefill100/BtnGoto");
        town.Until(() => shop.IsReady);
        Assert.Equal("Barn", Cards<ShopItemView>(shop).Single(card => card.IsHighlight).Object.Name);
        town.Click("ShopPopup/Barn/BtnGoto");
        town.Run(1);
        Assert.True(shop.IsClosed);
        var hall = town.Area.Buildings.TownHall.GetObject()!.Transform.Position;
        // The camera has arrived if the ground at the middle of the screen lies within 3 units of
        // the town hall.
        Assert.InRange(Vector3.Distance(hall, CameraManager.ScreenToGround(town.World.Screen.Size / 2)), 0, 3);
    }

    [Fact]
    public void A_confirmed_decoration_offers_the_next_until_the_money_is_gone()
    {
        using var town = new TestTown(days: 4);
        var decoration = FirstDecoration(town);
        var price = Assert.Single(decoration.InitialState.Price!);
        // Pays for exactly two decorations. Both turns of the loop must buy one, and the shortage
        // must then show itself without another click on a card.
        town.SetOwned(price.Item!, 2 * price.Amount);
        var purchases = town.RecordCommands<Building.Purchase>();
        town.Click($"ShopPopup/{decoration.Name}/BtnBuy");
        for (var bought = 1; bought <= 2; bought++)
        {
            PutDown(town);
            // The second half of a double click hits the confirm button of the next decoration.
            town.Run(seconds: 0.3);
            town.ClickPixel(town.Hand.Pointer);
            town.Run(seconds: 0.5);
            // Counting in each turn shows that the extra click bought nothing: one purchase after
            // the first, two after the second.
            Assert.Equal(bought, purchases.Count);
        }
        town.UntilShown<NotEnoughResourcesPopup>();
        Assert.Null(town.View.EditableBuilding);
    }

    [Fact]
    public void A_shortage_of_premium_ends_the_placement_of_another_decoration_and_leads_to_the_shop()
    {
        using var town = new TestTown(days: 4, hasStore: true) { ExpectsErrors = true };
        town.UntilStoreAnswers();
        var decoration = FirstDecoration(town);
        var (price, premium) = ((ItemArray)decoration.InitialState.Price!, town.Area.Config.PremiumItem);
        // The server still knows the old price and would refuse the purchase, but its answer comes too late.
        town.Latency = TimeSpan.FromHours(1);
        // The list is emptied and refilled in place, so the item that the shop shows now costs 5
        // premium.
        price.Clear();
        price.Add(new ItemAmount(premium, 5));
        // Enough for one decoration at the new price. After it is put down nothing is left for the
        // next, which brings up the shortage popup.
        town.SetOwned(premium, 5);
        town.Click($"ShopPopup/{decoration.Name}/BtnBuy");
        PutDown(town);

        town.UntilShown<NotEnoughResourcesPopup>();
        town.Click("NotEnoughResourcesPopup/GoButton");

        Assert.Equal(Page.Premium, town.UntilShown<ShopPopup>().CurrentPage);
        Assert.Null(town.View.EditableBuilding);
    }

    [Fact]
    public void A_refill_is_paid_once_by_a_double_click_and_an_offer_brings_its_tokens()
    {
        using var town = new TestTown(days: 12);
        town.Do(new AdminAddItems(town.Area.CurrentPremium.Select(5000)));
        var shop = town.OpenShop(Page.Food);
        var refill = (ExchangeResourceInfo)town.Find("ShopPopup/FishRefill100")!.Object.Get<ShopItemView>()!.Model!;
        // The amount is read as a number before the clicks, to be compared with the balance
        // afterwards.
        var glints = town.Area.CurrentPremium.Amount;
        town.Click("ShopPopup/FishRefill100/BtnBuy");
        // Eight more clicks at the same place, and still only one price may be missing below.
        for (var i = 0; i < 8; i++) town.ClickPixel(town.World.Input.Pointer);
        town.Until(() => shop.IsReady);
        Assert.Equal(glints - refill.Price!.Amount, town.Area.CurrentPremium.Amount);
        // This refill fills the storage, so no more food fits and the card must show its lock.
        Assert.False(town.Area.Inventory.CanAddItem(town.Area.Config.FoodItem));
        Assert.Equal(Page.Food, shop.CurrentPage);
        Assert.NotNull(town.Find("ShopPopup/FishRefill100/Lock"));

        // Picks an offer whose cat has a house with room, as HasBed tells.
        var card = Cards<OfferView>(shop).First(offer => HasBed(town, offer));
        var tokens = ((OfferData)card.Model!).CatModel.Purchase;
        var before = town.Area.Inventory.GetItemAmount(tokens.Item!).Amount;
        // Clicks this card's own button: a path would lead to the first active object that
        // matches, perhaps on another offer.
        town.Click((RectTransform)card.Transform.Find("BtnBuy")!);
        town.UntilShown<TokenPopup>();
        Assert.Equal(before + tokens.Amount, town.Area.Inventory.GetItemAmount(tokens.Item!).Amount);
    }

    [Fact]
    public void At_midnight_the_open_shop_shows_the_offers_of_the_new_day()
    {
        using var town = new TestTown(days: 4);
        var shop = town.OpenShop(Page.Offers);
        // A copy, so the old offers can still be compared once the town has new ones.
        var old = town.Area.OffersManager.Offers.ToHashSet();
        // One second beyond the time left, so that the day has surely changed.
        town.World.Step((float)town.Area.GetTimeUntilDayChange().TotalSeconds + 1);
        town.Until(() => !old.SetEquals(town.Area.OffersManager.Offers) && shop.IsReady);
        // Compared as sets: each offer of the day needs a card, and no card may show an old one,
        // in whatever order they stand.
        Assert.Equal(town.Area.OffersManager.Offers.ToHashSet(), Cards<OfferView>(shop).Select(card => (OfferData)card.Model!).ToHashSet());
    }

    [Fact]
    public void Quick_clicks_at_one_place_buy_one_refill_and_not_the_next()
    {
        using var town = new TestTown(days: 12);
        town.SetOwned(town.Area.Config.PremiumItem, 5000);
        // Empties the food storage so that there is room for the refill.
        town.SetOwned(town.Area.Config.FoodItem, 0);
        var purchases = town.RecordCommands<ExchangeCurrencyCommand>();
        town.OpenShop(Page.Food);
        town.Click("ShopPopup/FishRefill10/BtnBuy");
        for (var i = 0; i < 6; i++)
        {
            // The clicks fall about 0.3, 0.6, 0.9, 1.4, 1.9 and 2.4 seconds after the purchase, so
            // they also cover the time in which the strip may have put another card under the
            // pointer.
            town.Run(seconds: i < 3 ? 0.3 : 0.5);
            town.ClickPixel(town.Hand.Pointer);
        }
        Assert.Single(purchases);
    }

    [Fact]
    public void Prices_follow_what_the_player_has()
    {
        using var town = new TestTown(days: 4);
        var glints = town.Area.Config.PremiumItem;
        town.SetOwned(glints, 0);
        town.OpenShop(Page.Offers);
        var price = town.Find("ShopPopup/BtnBuy/Items")!.Object.InChildren<Label>()!;
        // Taken while the player owns nothing, this colour is the measure for both checks below,
        // so no fixed colour is written down here.
        var tooDear = price.Color;
        town.Do(new AdminAddItems(new ItemAmount(glints, 5000)));
        town.Run(0.1);
        Assert.NotEqual(tooDear, price.Color);
        town.Do(new AdminAddItems(new ItemAmount(glints, -5000)));
        town.Run(0.1);
        Assert.Equal(tooDear, price.Color);
    }

    [Fact]
    public void Packs_that_come_late_leave_the_player_at_the_same_card()
    {
        using var town = new TestTown(days: 4, hasStore: true);
        var shop = town.OpenShop(Page.Decorations);
        // Keeps the name and not the card, so that the last check finds whichever card bears it
        // after the packs have come.
        var card = Cards<BuildingView>(shop)[^2].Object.Name;
        shop.SetActiveModel(Page.Decorations, Cards<BuildingView>(shop)[^2].Model);
        town.Until(() => shop.IsReady);
        // Proves that the packs really are late; otherwise the check after the store's answer
        // would show nothing.
        Assert.Empty(Cards<PremiumView>(shop));

        town.UntilStoreAnswers();
        town.Run(0.1);
        town.Until(() => shop.IsReady);

        Assert.NotEmpty(Cards<PremiumView>(shop));
        Assert.Null(town.Find("ShopPopup/NoPacks"));
        Assert.NotNull(town.ClickablePoint(town.Find($"ShopPopup/{card}")!));
    }

    [Fact]
    public void Offers_that_come_with_a_level_up_leave_the_other_cards_in_their_places()
    {
        using var town = new TestTown();
        var shop = town.OpenShop(Page.Decorations);
        var card = Cards<BuildingView>(shop).First(view => view.IsOnScreen);
        // The place of a card already in view. The new offers must neither replace this card nor
        // shift it, so the last check asks for the same object at exactly this point.
        var place = card.Rect.ToWorld(Vector3.Zero);
        town.Do(new AdminAddItems(new ItemAmount(town.Area.Config.ExperienceItem, 1000)));
        town.Until(() => town.Area.OffersManager.HasOffers);
        town.Run(0.1);
        Assert.NotEmpty(Cards<OfferView>(shop));
        Assert.Equal((true, place), (card.IsAlive, card.Rect.ToWorld(Vector3.Zero)));
    }

    [Fact]
    public void Offers_that_come_while_the_strip_moves_to_a_page_leave_it_on_that_page()
    {
        using var town = new TestTown();
        var shop = town.OpenShop(Page.Decorations);
        var card = Cards<BuildingView>(shop).First(view => view.IsOnScreen);
        var place = card.Rect.ToWorld(Vector3.Zero);
        // Moves the strip away first, so that the way back to the decorations is a real movement.
        shop.SetActiveModel(Page.Buildings, model: null);
        town.Until(() => shop.IsReady);
        town.Do(new AdminAddItems(town.Area.CurrentExperience.Select(100_000)));
        // There is deliberately no wait after this call: the level-ups below have to bring the
        // offers while the strip is still on its way.
        shop.SetActiveModel(Page.Decorations, model: null);
        while (!town.Area.OffersManager.HasOffers) town.Do(new GameAreaState.LevelUp());
        town.Run(0.1);
        town.Until(() => shop.IsReady);
        // Only the horizontal place counts, and it may differ by up to 1, because the strip has
        // travelled and come to rest again.
        Assert.Equal(place.X, card.Rect.ToWorld(Vector3.Zero).X, 1f);
    }

    [Fact]
    public void A_refill_leaves_the_strip_on_its_page_wherever_the_shop_was_opened()
    {
        using var town = new TestTown(days: 12);
        town.Do(new AdminAddItems(town.Area.CurrentPremium.Select(5000)));
        var decoration = FirstDecoration(town);
        town.Press(Key.Escape);
        town.Run(1);
        // Opens the shop at one particular decoration. The refill bought later on the food page
        // must not draw the strip back to it.
        _ = ShopPopup.TryOpen(Page.Decorations, decoration);
        var shop = town.UntilShown<ShopPopup>();
        town.Until(() => shop.IsReady);
        town.Click("TabFood");
        town.Until(() => shop.IsReady);
        town.Click("ShopPopup/FishRefill100/BtnBuy");
        town.Until(() => shop.IsReady);
        Assert.NotNull(town.ClickablePoint(town.Find("ShopPopup/FishRefill100")!));
    }

    /// <summary>
    /// False if the cat has no house, since null doesn't match the pattern, and also if the house
    /// has another specialization or is full.
    /// </summary>
    private static bool HasBed(TestTown town, OfferView offer) =>
        town.Area.Buildings.GetHouseForCat(((OfferData)offer.Model!).CatModel)?.Specialization
            is SpecializationCatHouse { HasFreeSpace: true };

    [Fact]
    public void Unseen_marks_survive_a_restart_and_a_reload()
    {
        using var town = new TestTown();
        town.Run(0.1);
        var unseen = ShopNotifications.Instance.Count;
        Assert.True(ShopNotifications.HasNotification("HouseLight"));
        town.Restart();
        // Starts the game once more in the same world, so the marks must survive both a restart
        // and a new start.
        town.BeginAnew(() => Bootstrap.Start(town.World));
        town.Run(0.1);
        Assert.Equal($"{unseen}", Badge(town));

        town.OpenShop();
        town.Run(0.1);
        town.Press(Key.Escape);
        var left = ShopNotifications.Instance.Count;
        // Opening the shop marks some cards as seen, among them HouseLight, but not necessarily
        // all.
        Assert.True(left < unseen);
        town.Restart();
        town.Run(0.1);
        Assert.Equal((false, left), (ShopNotifications.HasNotification("HouseLight"), ShopNotifications.Instance.Count));
    }

    [Fact]
    public void Offers_that_ended_while_the_game_was_closed_leave_the_badge()
    {
        using var town = new TestTown(days: 4);
        town.Run(0.1);
        var old = town.Area.OffersManager.Offers.Select(offer => offer.Name).ToList();
        town.Restart(later: TimeSpan.FromDays(1));
        var now = town.Area.OffersManager.Offers.Select(offer => offer.Name).ToList();
        // At least one old offer must have ended, or the next check would prove nothing.
        Assert.NotEmpty(old.Except(now));
        // Of the old and new names together, exactly today's may be marked. With A and B before
        // and B and C now, the marks must be on B and C. Sorting makes the order irrelevant.
        Assert.Equal(now.Order(), old.Union(now).Where(ShopNotifications.HasNotification).Order());
    }
}
