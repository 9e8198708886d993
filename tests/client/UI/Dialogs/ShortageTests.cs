/*
 * Checks what a player meets who can't pay, can't store a reward or has no bed for a cat, and
 * which screen each dialog leads to. Own sets the balance and Ask opens the shortage dialog for a
 * price; the tests then click its buttons. Two counters tell how it ended: `_accepted` rises when
 * the wish is granted and `_gone` when the player is led elsewhere. Both are compared together, so
 * a callback that runs twice, or alongside the other, is noticed.
 */
using Game.Gameboard;
using Game.UI.Buildings;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>The dialog for a player who can't pay, and the screens to which it leads.</summary>
public sealed class ShortageTests : IDisposable
{
    private const string Dialog = nameof(NotEnoughResourcesPopup);

    private readonly TestTown _town = TestTown.Settled(days: 3);
    /// <summary>
    /// Raised by the callbacks alone. xUnit makes a new instance for each test case, so both start
    /// at 0.
    /// </summary>
    private int _accepted, _gone;

    private GameAreaData Config => _town.Area.Config;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Missing_coins_are_shown_in_full_and_lead_to_a_hunt()
    {
        Own(coins: 10);
        // Both coins and materials are missing, but the coins alone are shown, with the whole
        // price of 100 and not the 90 that are lacking.
        Ask(new(Config.CoinItem, 100), new(Config.MaterialsItem, 50));
        Assert.Equal(["100"], _town.Texts($"{Dialog}/Content"));
        Assert.Null(_town.Find($"{Dialog}/BuyButton"));
        _town.Click($"{Dialog}/GoButton");
        _town.UntilShown<ThBriefingPopup>();
        Assert.Equal((0, 1), (_accepted, _gone));
    }

    [Fact]
    public void Missing_pearls_are_not_for_sale()
    {
        _town.SetOwned(Config.PearlsItem, 0);
        Ask(new ItemAmount(Config.PearlsItem, 4));
        Assert.Null(_town.Find($"{Dialog}/BuyButton"));
        Assert.Equal([TestTown.Say("ui.mb.b.close")], _town.Texts($"{Dialog}/GoButton"));
        _town.Click($"{Dialog}/GoButton");
        _town.UntilGone<NotEnoughResourcesPopup>();
        // Closing is neither a purchase nor a way elsewhere, so no callback runs.
        Assert.Equal((0, 0), (_accepted, _gone));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Missing_premium_leads_to_the_shop_if_that_sells_any(bool isOnSale)
    {
        Own(premium: 10);
        var store = _town.Area.PurchaseManager;
        // Either all known models are put on sale or the shop gets an empty list.
        store.SetItems(isOnSale ? store.IapModels.Select(model => new Shared.IAP.IapItem { Model = model, Enable = true }) : []);
        Ask(new(Config.PremiumItem, 30), new(Config.CoinItem, 100));
        // Here the missing part is shown, 30 - 10 = 20. The coins are lacking too but are not
        // mentioned.
        Assert.Equal(["20"], _town.Texts($"{Dialog}/Content"));
        Assert.Equal(!isOnSale, _town.Texts(Dialog).Contains(_town.Game.Localization.Get("ui.mb.t.no.packs")));
        _town.Click($"{Dialog}/GoButton");
        if (isOnSale) _town.UntilShown<ShopPopup>();
        else _town.Run(seconds: 1);
        // An action that couldn't be paid must not run.
        Assert.Equal((0, isOnSale ? 1 : 0), (_accepted, _gone));
    }

    [Fact]
    public void The_missing_part_of_food_is_bought_and_then_the_wish_is_granted_once()
    {
        Own(food: 80, premium: 40);
        var exchanges = _town.RecordCommands<ItemInventory.ExchangeItems>();
        // The one premium in the price is covered by the 40 owned, so food is the only shortage.
        Ask(new(Config.FoodItem, 100), new(Config.PremiumItem, 1));
        var price = _town.Area.ConvertToPremiumAmount(new ItemAmount(Config.FoodItem, 20));
        Assert.Equal(["20"], _town.Texts($"{Dialog}/Content"));
        Assert.Equal([$"{price}"], _town.Texts($"{Dialog}/BuyButton"));
        // The point is kept so that the second click hits the same place even if the first has
        // already changed the dialog.
        var button = _town.ClickablePoint(_town.Find($"{Dialog}/BuyButton")!)!.Value;
        _town.ClickPixel(button);
        _town.ClickPixel(button);
        _town.Run(seconds: 1);
        Assert.Single(exchanges);
        // Only the 20 missing food are paid for. The wish here merely counts, so the price itself
        // is not deducted and the full 100 food remain.
        Assert.Equal((100, 40 - price, 1), (Owned(Config.FoodItem), Owned(Config.PremiumItem), _accepted));
    }

    [Fact]
    public void What_cant_be_paid_or_stored_isnt_exchanged()
    {
        // Own leaves premium at 0, so the purchase fails and the dialog offers the way to premium
        // instead.
        Own(food: 80);
        Ask(new ItemAmount(Config.FoodItem, 100));
        _town.Click($"{Dialog}/BuyButton");
        _town.PlayUntil(() => _town.Find($"{Dialog}/GoButton") is not null);
        _town.UntilShown<NotEnoughResourcesPopup>().SimpleClose();

        Own(food: 80, premium: 100_000);
        // One more than the storage holds: there is premium in plenty, so it is the room that is
        // lacking.
        Ask(new ItemAmount(Config.FoodItem, _town.Area.Inventory.GetLimit(Config.FoodItem) + 1));
        _town.Click($"{Dialog}/BuyButton");
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        _town.Click("SuggestUpgradeBuildingPopup/AcceptButton");
        Assert.Same(_town.BuildingNamed("Barn"), _town.UntilShown<BuildingUpgradePopup>().BuildingUnit);
        // Food still stands at 80 after both attempts, and only the second one led elsewhere.
        Assert.Equal((80, 0, 1), (Owned(Config.FoodItem), _accepted, _gone));
    }

    [Fact]
    public void A_reward_that_doesnt_fit_is_taken_anyway_or_leads_to_its_storage()
    {
        // The premium fits while the coins and the food don't. The same reward is offered twice,
        // once for each button.
        var reward = new ItemArray([new(Config.PremiumItem, 1), new(Config.CoinItem, 1_000_000), new(Config.FoodItem, 1_000_000)]);
        foreach (var button in (string[])["CollectButton", "UpgradeButton"])
        {
            CollectResourcesPopup.TryOpen(reward, () => _gone++, () => _accepted++);
            _town.UntilShown<CollectResourcesPopup>();
            _town.Click($"CollectResourcesPopup/{button}");
            _town.Run(seconds: 0.5);
        }
        // The way leads to the storage of the coins: the premium before them fits, and the food
        // comes later in the list.
        Assert.Same(_town.BuildingNamed("CoinStorage"), _town.UntilShown<BuildingUpgradePopup>().BuildingUnit);
        Assert.Equal((1, 1), (_accepted, _gone));
    }

    [Fact]
    public void A_full_storage_at_its_last_level_isnt_offered_an_improvement()
    {
        var storage = _town.BuildingNamed("CoinStorage");
        // The highest possible number serves as the last level, whatever the number of levels in
        // the configuration.
        TestTown.SetBuildingState(storage, level: int.MaxValue);
        // The limit is read after the level has been set, so that the coins fill the storage as it
        // now is.
        Own(coins: _town.Area.Inventory.GetLimit(Config.CoinItem));
        _town.LookAt(storage.GetObject()!.Transform.Position);
        _town.Click("CoinStorageIndicator/RedMark");
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        _town.Click("SuggestUpgradeBuildingPopup/AcceptButton");

        CollectResourcesPopup.TryOpen(new ItemArray([new(Config.CoinItem, 1_000_000)]), () => _gone++, () => _accepted++);
        _town.UntilShown<CollectResourcesPopup>();
        Assert.Equal([TestTown.Say("ui.mb.b.later")], _town.Texts("CollectResourcesPopup/UpgradeButton"));
        _town.Click("CollectResourcesPopup/UpgradeButton");
        _town.Run(seconds: 1);
        // Neither the suggestion accepted above nor this button may open the upgrade screen, and
        // no callback runs.
        Assert.Equal((null, 0, 0), (_town.Shown<BuildingUpgradePopup>(), _accepted, _gone));
    }

    [Fact]
    public void A_cat_without_a_bed_leads_to_its_house_or_to_the_shop()
    {
        var homeless = Config.Cats.First(cat => _town.Area.Buildings.GetHouseForCat(cat) is null);
        // False means that the summon can't go on. The handler runs on accepting the suggestion,
        // not at once.
        Assert.False(homeless.CheckHouseForSummon(() => Task.FromResult(_accepted++)));
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        _town.Click("SuggestUpgradeBuildingPopup/AcceptButton");
        _town.UntilShown<ShopPopup>().SimpleClose();
        _town.Run(seconds: 0.5);
        Assert.Equal(1, _accepted);

        var house = _town.BuildingNamed("HouseObservatory");
        // At level 0 the house is there but not usable, so the button speaks of mending. No
        // handler is given here, which is allowed.
        TestTown.SetBuildingState(house, level: 0);
        Assert.False(Config.Cats.First(cat => cat.House == house.Item).CheckHouseForSummon(handleAccept: null));
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        Assert.Equal(["Mend"], _town.Texts("SuggestUpgradeBuildingPopup/AcceptButton"));
    }

    private long Owned(Item item) => _town.Area.Inventory.Items.GetAmount(item);

    /// <summary>
    /// Whatever isn't named is set to 0, and materials always are, so a test starts from a known
    /// balance.
    /// </summary>
    private void Own(long coins = 0, long food = 0, long premium = 0)
    {
        _town.SetOwned(Config.CoinItem, coins);
        _town.SetOwned(Config.FoodItem, food);
        _town.SetOwned(Config.PremiumItem, premium);
        _town.SetOwned(Config.MaterialsItem, 0);
    }

    /// <summary>
    /// Opens the dialog and returns once it is fully open. IsCompleted is tested first because
    /// reading Result of an unfinished task would block the thread that has to run the town.
    /// </summary>
    private void Ask(params ItemAmount[] price)
    {
        var content = new NotEnoughResourcesPopup.Content(price, () => Task.FromResult(_accepted++), () => Task.FromResult(_gone++));
        var opening = NotEnoughResourcesPopup.TryOpen(content, force: false);
        _town.PlayUntil(() => opening.IsCompleted && opening.Result.IsOpened);
    }
}
