/*
 * Checks buying with real money from the click to the grant, with a practice store that keeps its
 * purchases in a file. A click on Take pays, which raises Paid in the ledger; the server then
 * grants the premium currency, and only after that does Consumed rise. The tests break this chain
 * at different points, by restarting, by a slow server or by rewriting the ledger between two
 * runs, and then compare the balance and PaymentCount, which show whether a purchase was granted
 * twice or not at all. The last tests check the choice of a pack and a store that never opens.
 */
using Game.App;
using Game.Store;
using Game.UI.Main;
using Game.UI.Shop;
using Moxa.Content.Pictures;
using Moxa.Engine.Input;
using Shared.IAP;

namespace ClientTests;

public class StoreTests
{
    /// <summary>
    /// The button in the practice store's message box. Nothing is paid until it is clicked.
    /// </summary>
    private const string Take = "MessageBox/store.practice.take";
    private const string Handful = "moxa.glints.80";

    private static TestTown OpenStore(int days = 0)
    {
        var town = new TestTown(days: days, hasStore: true);
        // Until the store has answered, the popups have no button to buy with.
        town.UntilStoreAnswers();
        return town;
    }

    /// <summary>Buys a pack of premium currency. The server's answer takes three seconds.</summary>
    private static TestTown BuyFromSlowServer(out long glintsBefore)
    {
        var town = OpenStore();
        glintsBefore = town.Area.CurrentPremium.Amount;
        town.OpenShop(ShopPopup.Page.Premium);
        // Set only after the shop is open, so that just the purchase has to wait.
        town.Latency = TimeSpan.FromSeconds(3);
        town.Click("ShopPopup/GlintsHandful/BtnBuy");
        town.Click(Take);
        return town;
    }

    private static string Ledger(TestTown town) => Path.Combine(town.Folder, "purchases.json");
    /// <summary>
    /// Waits for the end of a purchase. Call it only after a payment: the ledger doesn't exist
    /// before the first one, and reading it would throw. The text is compared as it stands, so the
    /// file must be written without spaces.
    /// </summary>
    private static void UntilConsumed(TestTown town, int count = 1) =>
        town.Until(() => File.ReadAllText(Ledger(town)).Contains($"\"Consumed\":{count}"));

    [Fact]
    public void A_missing_amount_of_premium_is_covered_by_the_smallest_pack_which_is_granted_once()
    {
        using var town = OpenStore();
        var (glints, bought, cancelled) = (town.Area.CurrentPremium.Amount, 0, 0);
        // The player is 10 short, which the pack of 80 covers. The two counters show which
        // callback ran and how often.
        _ = BuyPremiumPopup.TryOpen(new(glints + 10, () => Task.FromResult(bought++), () => Task.FromResult(cancelled++)));
        var popup = town.UntilShown<BuyPremiumPopup>();

        town.Click("BuyPremiumPopup/BtnBuy");
        // Escape turns down the store's question, so the purchase fails: the popup stays, nothing
        // is granted and no ledger is written. The message about it gives way to the usual text
        // after some seconds.
        town.Press(Key.Escape);
        town.Run(0.5);
        Assert.Equal((true, glints, false), (popup.IsOpened, town.Area.CurrentPremium.Amount, File.Exists(Ledger(town))));
        Assert.Contains(town.Game.Localization.Get("ui.mb.PurchaseFailed"), town.Texts("BuyPremiumPopup"));
        town.Run(3);
        Assert.Contains(town.Game.Localization.Get("ui.mb.t.not.enough.premium"), town.Texts("BuyPremiumPopup"));

        town.Click("BuyPremiumPopup/BtnBuy");
        // While a purchase is under way, the back button must not close the popup, or nobody would
        // be left to call funcBuy.
        popup.OnBackButton();
        Assert.True(popup.IsOpened);
        town.Click(Take);
        UntilConsumed(town);
        town.Run(2);
        Assert.Equal((glints + 80, 1, 0), (town.Area.CurrentPremium.Amount, bought, cancelled));
        town.Restart();
        town.UntilStoreAnswers();
        // The balance now comes from the server's saved state, so the grant has lasted and the new
        // start hasn't repeated it.
        Assert.Equal((glints + 80, 1), (town.Area.CurrentPremium.Amount, town.Game.Context.Player.Profile.PaymentCount));
    }

    [Fact]
    public void What_is_paid_and_not_consumed_comes_at_the_next_start_but_is_granted_only_once()
    {
        using var town = OpenStore();
        var glints = town.Area.CurrentPremium.Amount;
        town.OpenShop(ShopPopup.Page.Premium);
        town.Click("ShopPopup/GlintsHandful/BtnBuy");
        // The program ends in the frame of the payment, before the server has answered.
        town.Click(Take);
        Assert.Equal(glints, town.Area.CurrentPremium.Amount);
        // The ledger has one purchase paid and none consumed, which makes the store deliver it
        // again after the start.
        town.Restart();
        UntilConsumed(town);
        Assert.Equal(glints + 80, town.Area.CurrentPremium.Amount);

        // Make the store forget that the purchase was consumed, and add two more that were paid meanwhile.
        var forgetful = File.ReadAllText(Ledger(town)).Replace("\"Paid\":1,\"Consumed\":1", "\"Paid\":3,\"Consumed\":0");
        town.Restart(meanwhile: () => File.WriteAllText(Ledger(town), forgetful));
        UntilConsumed(town, 3);
        // The store delivers three purchases, but the first is known to the server. Only the two
        // new ones add to the balance: 80 + 2 * 80 = 240.
        Assert.Equal((glints + 240, 3), (town.Area.CurrentPremium.Amount, town.Game.Context.Player.Profile.PaymentCount));
    }

    /// <summary>
    /// The ledger is missing, empty, or knows one of the two purchases as paid and not consumed. In
    /// each case two purchases were granted before, so one more must lead to 3 * 80 = 240.
    /// </summary>
    [Theory]
    [InlineData(null), InlineData("{}"), InlineData("""{"PLAYER moxa.glints.80":{"Paid":1,"Consumed":0}}""")]
    public void A_store_whose_file_was_lost_still_sells_and_grants_each_purchase_once(string? left)
    {
        using var town = OpenStore();
        var glints = town.Area.CurrentPremium.Amount;
        Buy();
        Buy();
        // The ledger's keys begin with the player's ID, which is read here while the game still
        // runs.
        left = left?.Replace("PLAYER", Bootstrap.App!.LocalProgress.PlayerId);
        town.Restart(meanwhile: () =>
        {
            File.Delete(Ledger(town));
            if (left is not null) File.WriteAllText(Ledger(town), left);
        });
        town.UntilStoreAnswers();
        Buy();
        Assert.Equal(glints + 240, town.Area.CurrentPremium.Amount);

        // Act as if the program had ended after the grant, but before it told the store.
        var forgetful = File.ReadAllText(Ledger(town)).Replace("\"Consumed\":3", "\"Consumed\":2");
        town.Restart(meanwhile: () => File.WriteAllText(Ledger(town), forgetful));
        // The third purchase is delivered again. It must be consumed this time without a second
        // grant.
        UntilConsumed(town, 3);
        Assert.Equal(glints + 240, town.Area.CurrentPremium.Amount);

        void Buy()
        {
            // The server's count sets the goal, and the ledger has to catch up with it even after
            // its file was lost. TestTown gives the store the server's CountGranted, which
            // survives that loss.
            var count = town.Game.Context.Player.Profile.PaymentCount + 1;
            town.OpenShop(ShopPopup.Page.Premium);
            town.Click("ShopPopup/GlintsHandful/BtnBuy");
            town.Click(Take);
            UntilConsumed(town, count);
            town.Until(PopupSample.MakeRoom);
        }
    }

    [Fact]
    public void A_purchase_is_consumed_only_when_the_server_has_the_grant()
    {
        using var town = BuyFromSlowServer(out var glints);
        // The client shows the grant without waiting for the server's answer, which takes three
        // seconds. One second later the purchase must still be open, since the server could yet
        // fail to save it.
        town.Until(() => town.Area.CurrentPremium.Amount > glints);
        town.Run(seconds: 1);
        Assert.Contains("\"Consumed\":0", File.ReadAllText(Ledger(town)));
        UntilConsumed(town);
    }

    [Fact]
    public void A_purchase_that_waits_for_the_server_when_the_game_begins_anew_is_granted_there()
    {
        using var town = BuyFromSlowServer(out var glints);
        // One of the three seconds has passed, so the client is reloaded while the answer is still
        // on its way.
        town.Run(seconds: 1);
        town.BeginAnew(() => Bootstrap.Start(town.World));
        UntilConsumed(town);
        Assert.Equal((glints + 80, 1), (town.Area.CurrentPremium.Amount, town.Game.Context.Player.Profile.PaymentCount));
    }

    [Fact]
    public void Missing_tokens_are_bought_with_a_pack_that_is_bought_on_the_way()
    {
        using var town = OpenStore();
        var (tokens, retries) = (town.Area.Config.Cats[0].Purchase.Select(6), 0);
        _ = BuyTokenPopup.TryOpen(tokens, () => Task.FromResult(retries++));
        town.UntilShown<BuyTokenPopup>();
        town.Click("BuyTokenPopup/BtnBuy");
        town.UntilShown<BuyPremiumPopup>();
        town.Click("BuyPremiumPopup/BtnBuy");
        town.Click(Take);
        town.Until(() => retries > 0);
        // A further second would reveal a second retry. The single one comes only after both
        // purchases, the pack and then the tokens.
        town.Run(1);
        Assert.Equal((1, 6), (retries, town.Area.Inventory.GetItemAmount(tokens.Item!).Amount));
    }

    [Fact]
    public void The_starter_pack_offers_itself_and_its_button_goes_when_it_is_bought()
    {
        using var town = new TestTown(days: 5, hasStore: true);
        // On most days there is no pack.
        while (!town.Area.PurchaseManager.ActivePacks.Any()) town.Restart(later: TimeSpan.FromDays(1));
        town.Until(PopupSample.MakeRoom);
        town.UntilShown<StarterPackPopup>();
        town.Press(Key.Escape);
        town.Until(PopupSample.MakeRoom);
        var pack = town.Area.PurchaseManager.ActivePacks.Single();
        var button = town.Find("HudPanel/Events")!.Object.InChildren<EventButton>()!;

        // The popup came by itself the first time; now the button must open it again.
        town.Click(button.Rect);
        town.UntilShown<StarterPackPopup>();
        town.Click("StarterPackPopup/BtnBuy");
        town.Until(() => town.Find(Take) is not null);
        town.Click(Take);
        town.UntilShown<Game.UI.CatsUi.TokenPopup>();
        Assert.True(town.Area.Inventory.ContainsItemAmount(pack.GetToken()));
        Assert.False(button.IsShown);

        town.Find("HudPanel/Events")!.Object.Get<EventsView>()!.SetupEventButtons();       // As when the weekend's event begins.
        // Compares whole texts: no rebuilt button may show a countdown that has reached zero.
        Assert.DoesNotContain("0s", town.Texts("HudPanel/Events"));
    }

    [Fact]
    public void A_player_who_is_short_can_buy_as_soon_as_the_store_answers()
    {
        // Doesn't use OpenStore, because the popup has to open before the store's answer.
        using var town = new TestTown(hasStore: true);
        _ = BuyPremiumPopup.TryOpen(new(premium: 100, funcBuy: null, funcCancel: null));
        town.UntilShown<BuyPremiumPopup>();
        Assert.Null(town.Find("BuyPremiumPopup/BtnBuy"));
        town.UntilStoreAnswers();
        town.Run(0.1);
        Assert.NotNull(town.Find("BuyPremiumPopup/BtnBuy"));
    }

    [Fact]
    public void A_discount_shows_a_badge_and_the_amount_without_it()
    {
        using var town = OpenStore();
        var pack = town.Area.PurchaseManager.PremiumItems.First().Model;
        typeof(IAPData).GetProperty(nameof(IAPData.Discount))!.SetValue(pack, 20);
        typeof(IAPData).GetProperty(nameof(IAPData.Amount))!.SetValue(pack, 64);
        town.OpenShop(ShopPopup.Page.Premium);
        // The three texts fit together: 80 less 20 per cent is 64. The other pack has no discount
        // and must show no badge.
        Assert.Superset(new HashSet<string> { "20%", "64", "80" }, town.Texts("ShopPopup/GlintsHandful").ToHashSet());
        Assert.Null(town.Find("ShopPopup/GlintsBowl/Sale"));
        town.Until(PopupSample.MakeRoom);
        _ = BuyPremiumPopup.TryOpen(new(0, null, null));
        town.UntilShown<BuyPremiumPopup>();
        Assert.Superset(new HashSet<string> { "20%", "64", "80" }, town.Texts("BuyPremiumPopup").ToHashSet());
    }

    /// <summary>
    /// The pack must exceed the shortage, so 15 leads to 50 and 14 to 15. A negative shortage gives
    /// 15 and not the pack of 1, and 500, which no pack covers, gives the largest.
    /// </summary>
    [Theory, InlineData(15, 50), InlineData(14, 15), InlineData(-5, 15), InlineData(500, 100)]
    public void The_pack_offered_is_the_smallest_above_the_shortage(long shortage, int offered)
    {
        // The query builds new items whenever it is enumerated, so the result is compared by
        // amount and not by reference.
        var packs = ((int[])[100, 50, 15, 1]).Select(amount =>
        {
            var pack = new IAPData();
            typeof(IAPData).GetProperty(nameof(IAPData.Amount))!.SetValue(pack, amount);
            return new IapItem { Model = pack };
        });
        Assert.Equal(offered, BuyPremiumPopup.Content.ChoosePack(packs, shortage)!.Model.Amount);
    }

    [Fact]
    public void A_store_that_fails_is_tried_a_hundred_times_more_and_nothing_is_sold_or_consumed()
    {
        using var town = new TestTown { ExpectsErrors = true };
        var store = new BrokenStore();
        var manager = new IapManager(town.Game, store);
        var outcomes = new List<(bool, string)>();
        manager.HandlePurchase += (success, id) => outcomes.Add((success, id));

        manager.InitializePurchasing();
        // BrokenStore answers inside Initialize, so the first attempt and all retries are over
        // when InitializePurchasing returns.
        Assert.Equal(1 + IapManager.RetryLimit, store.Attempts);
        manager.Purchase(Handful);
        ((IStoreListener)manager).ProcessPurchase(new(new(Handful, ProductType.Consumable), 1, "USD"));
        town.Run(0.1);
        // Both the player's purchase and one that the store delivers unasked must be reported as
        // failed, with the product's ID.
        Assert.Equal([(false, Handful), (false, Handful)], outcomes);
        Assert.Contains(town.Errors, error => error.Message == $"Unable to find purchase item: {Handful}");
    }

    /// <summary>
    /// Claims to be reachable but fails each initialization. Selling or consuming anything ends the
    /// test.
    /// </summary>
    private sealed class BrokenStore : IStore
    {
        public int Attempts { get; private set; }
        public bool IsReachable => true;
        public IReadOnlyList<Product> Products => [];

        public void Initialize(IReadOnlyList<ProductDefinition> products, IStoreListener listener)
        {
            Attempts++;
            listener.OnInitializeFailed(InitializationFailureReason.PurchasingUnavailable);
        }

        public void InitiatePurchase(Product product) => Assert.Fail("Nothing is for sale.");
        public void Consume(Product product) => Assert.Fail("Nothing was granted.");
    }
}
