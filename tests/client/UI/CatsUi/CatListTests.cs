/*
 * Follows the ways that lead from a list of cats to a card, the dialog of a locked cat, the shop
 * or a summon, and checks which popups are open at the end. Each test builds and disposes its own
 * settled town, and the number of days played decides which cats and offers it can pick from.
 * Tests mostly set the owned tokens first, because these decide where a click on a cat leads. They
 * then wait for each popup before they touch it.
 */
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Game.UI.Shop.ShopElements;
using Game.Utility;
using Moxa.Engine.Input;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;

namespace ClientTests;

/// <summary>The screens that list cats: the Catopedia, a house and the museum.</summary>
public sealed class CatListTests
{
    [Fact]
    public void The_Catopedia_leads_each_cat_its_own_way()
    {
        using var town = TestTown.Settled(days: 3);
        // Both cats are unknown when the list is made, and ToList keeps it that way. Owning a
        // single token of the second is enough to make it known, so the two then get different
        // versions of the same dialog.
        var strangers = town.Area.Config.Cats.Where(cat => cat.GetCatStatusInfo() is { IsUnknown: true }).ToList();
        var (unknown, known) = (strangers[0], strangers[1]);
        town.SetOwned(known.Purchase.Item!, 1);
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();

        ClickCard(town, town.Area.Cats[0].Data);
        town.UntilShown<CatViewPopup>();
        town.Press(Key.Escape);
        town.UntilShown<CatopediaPopup>();

        ClickCard(town, unknown);
        town.UntilShown<CatopediaLockCatPopup>();
        Assert.Contains("Somebody", town.Texts(nameof(CatopediaLockCatPopup)));
        // An unknown cat keeps its name to itself and offers no way to its tokens.
        Assert.Null(town.Find("CatopediaLockCatPopup/FindTokens"));
        town.Press(Key.Escape);

        ClickCard(town, known);
        town.UntilShown<CatopediaLockCatPopup>();
        town.Click("CatopediaLockCatPopup/FindTokens");
        town.UntilShown<FindItemPopup>();
        Assert.Equal(town.Area.IsDungeonAvailable, town.Find("FindItemPopup/Dungeon") is not null);
        town.Click("FindItemPopup/Shop/GoButton");
        town.UntilShown<ShopPopup>().SimpleClose();
        // Going to the shop must close the book as well, so it has to be opened again from the HUD
        // below.
        Assert.Null(town.Shown<CatopediaPopup>());

        var offered = town.Area.Config.Cats.First(town.Area.OffersManager.HasOffer);
        // Without tokens the cat can't be summoned, so its offer decides and the click goes
        // straight to the shop.
        town.SetOwned(offered.Purchase.Item!, 0);
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();
        ClickCard(town, offered);
        town.UntilShown<ShopPopup>();
    }

    [Fact]
    public void A_double_click_on_a_cat_opens_its_card_and_touches_nothing_behind_the_book()
    {
        using var town = TestTown.Settled(days: 3);
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();
        // The point is worked out once, so the card must be in the same place whenever the book
        // comes back.
        var card = town.ClickablePoint(town.Find($"CatopediaPopup/CatopediaItem_{town.Area.Cats[0].Data.Name}")!)!.Value;
        // The pause between the clicks grows from 0 to 18 frames, that is up to 0.3 s, so that the
        // second click meets the book and the opening card at different moments of their
        // animation.
        for (var pause = 0; pause <= 18; pause++)
        {
            // A building is put on the ground right under the pointer. A click that got through
            // the popups would select it and fail the test.
            town.View.Buildings[0].Transform.Position = CameraManager.ScreenToGround(card);
            town.ClickPixel(card);
            town.Run(pause / 60.0);
            town.ClickPixel(card);
            town.UntilShown<CatViewPopup>();
            Assert.Null(town.View.SelectedBuilding);
            town.Press(Key.Escape);
            town.UntilShown<CatopediaPopup>();
        }
    }

    [Fact]
    public void The_Catopedia_opens_with_only_its_first_bookmark_pulled_out()
    {
        using var town = TestTown.Settled(days: 3);
        // The second visit shows that the bookmark chosen on the first one isn't still pulled out.
        for (var visit = 0; visit < 2; visit++)
        {
            town.Click("HudPanel/ArchCotopedialBTN");
            var bookmarks = town.UntilShown<CatopediaPopup>().Object.AllInChildren<ToggleRaceView>().ToList();
            // The bookmarks move, so their widths are compared only after a second.
            town.Run(seconds: 1);
            Assert.All(bookmarks.Skip(1), bookmark => Assert.True(bookmark.Rect.Size.X < bookmarks[0].Rect.Size.X));
            town.ClickPixel(town.ClickablePoint(bookmarks[1].Rect)!.Value);
            town.Run(seconds: 1);
            town.Press(Key.Escape);
            town.UntilGone<CatopediaPopup>();
        }
    }

    [Fact]
    public void A_quick_click_to_the_shop_closes_the_dialog_of_a_locked_cat_before_the_Catopedia()
    {
        using var town = TestTown.Settled(days: 10);
        var cat = town.Area.Config.Cats.First(cat => cat.GetCatStatusInfo() is { IsUnknown: true });
        // One token makes the cat known, and only then does its dialog have the FindTokens button.
        town.SetOwned(cat.Purchase.Item!, 1);
        // Open this popup once before the others, so that it also closes first: popups are animated in the order of their first opening.
        _ = FindItemPopup.TryOpen(cat.Purchase.Item!);
        town.UntilShown<FindItemPopup>().SimpleClose();
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();
        ClickCard(town, cat);
        town.UntilShown<CatopediaLockCatPopup>();

        town.Click("CatopediaLockCatPopup/FindTokens");
        // Waits only until the button can be hit, not until the popups have come to rest, which
        // makes the click a quick one.
        town.PlayUntil(() => town.Find("FindItemPopup/Shop/GoButton") is { } go && town.ClickablePoint(go) is not null);
        town.ClickPixel(town.ClickablePoint(town.Find("FindItemPopup/Shop/GoButton")!)!.Value);
        town.Pass(0.5f);        // All three popups can finish closing in one long frame.

        town.UntilShown<ShopPopup>();
        Assert.Null(town.Shown<CatopediaLockCatPopup>());
        Assert.Null(town.Shown<CatopediaPopup>());
    }

    [Fact]
    public void A_cat_on_offer_whose_tags_are_all_found_isnt_sold_again()
    {
        using var town = TestTown.Settled(days: 10);
        var cat = town.Area.Config.Cats.First(town.Area.OffersManager.HasOffer);
        // Owning the full price makes the difference: with no tokens, a click on a cat on offer
        // leads to the shop.
        town.SetOwned(cat.Purchase.Item!, cat.Purchase.Amount);
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();

        ClickCard(town, cat);

        // The cat is summoned, or its house needs a free bed first.
        town.PlayUntil(() => town.Shown<CatViewPopup>() is not null || town.Shown<SuggestUpgradeBuildingPopup>() is not null, seconds: 5);
    }

    [Fact]
    public void The_Catopedia_keeps_its_order_and_forgets_its_page()
    {
        using var town = TestTown.Settled(days: 3);
        var race = town.Area.Cats[0].Data.Race;
        town.Click("HudPanel/ArchCotopedialBTN");
        var book = town.UntilShown<CatopediaPopup>();
        town.Click($"CatopediaPopup/Race_{race.Name}");
        // The race's page must hold every cat of that race from the config, summoned or not.
        Assert.Equal(town.Area.Config.Cats.Count(cat => cat.Race == race), Cards().Count);
        town.Click("CatopediaPopup/SortButton");
        town.Click("CatopediaPopup/ByName");
        Assert.Null(town.Find("CatopediaPopup/Orders"));

        town.Click("CatopediaPopup/SortButton");
        // A second click at once on the same spot must leave the list of orders open.
        town.ClickPixel(town.Hand.Pointer);
        Assert.NotNull(town.Find("CatopediaPopup/Orders"));
        // Escape closes the innermost thing first: the list of orders goes and the book stays.
        town.Press(Key.Escape);
        Assert.Null(town.Find("CatopediaPopup/Orders"));
        Assert.True(book.IsOpened);

        town.Click("CatopediaPopup/CloseButton");
        town.Click("HudPanel/ArchCotopedialBTN");
        town.UntilShown<CatopediaPopup>();
        // All cats are listed again and the chosen tab has no race, so the page of the race was
        // forgotten, while the order by name must still hold.
        Assert.Equal(town.Area.Config.Cats.Length, Cards().Count);
        Assert.Null(book.Object.AllInChildren<ToggleRaceView>().Single(tab => tab.IsOn).Race);
        // Summoned cats come first, so the names are taken up to the first card that isn't
        // summoned. The count proves that no summoned cat stands further down.
        var names = Cards().TakeWhile(card => card.Content.IsSummoned)
            .Select(card => town.Game.Localization.Get(card.Content.Model!.TitleID)).ToList();
        Assert.Equal(town.Area.Cats.Count, names.Count);
        Assert.Equal(names.Order(StringComparer.Ordinal), names);

        // Asks for the cards anew on each call, since the page changes between the checks.
        List<CatopediaItem> Cards() => book.Object.AllInChildren<CatopediaItem>();
    }

    [Fact]
    public void A_house_leads_to_a_card_and_the_card_back_to_the_house()
    {
        using var town = TestTown.Settled(days: 3);
        var house = town.Area.Cats[0].House!;
        town.ClickBuilding(house);
        town.Until(() => town.Find("ActionButton") is not null);
        town.Click("ActionButton");
        town.UntilShown<CatHousePopup>();
        town.Click("CatHousePopup/CatCollectionItem_0");
        Assert.Same(house, town.UntilShown<CatViewPopup>().Content.Cat!.House);
        town.Click("CatViewPopup/CloseButton");
        // Closing the card must bring back the popup of the same house, not just the town.
        Assert.Same(house, town.UntilShown<CatHousePopup>().Building);
    }

    [Fact]
    public void A_poster_leads_to_a_card_and_back_and_to_the_summon_of_a_new_cat()
    {
        using var town = TestTown.Settled(days: 10);
        TestTown.SetBuildingState(town.Area.Buildings.Museum!, level: 1);
        // Finds a poster with a cat that lives in the town and one that is missing but has a free
        // bed, since a missing bed would lead to another dialog. A lookup gives an empty group for
        // an absent key, so posters without such a pair drop out. First throws if none is left.
        var (poster, friend, stranger) = (
            from collection in MuseumObject.InTown!.Collections
            let cats = collection.Data.Items.OfType<CatData>().ToLookup(town.Area.IsCatSummoned)
            from summoned in cats[true]
            from missing in cats[false]
            where missing.HasFreeBed()
            select (collection, summoned, missing)).First();
        town.SetOwned(stranger.Purchase.Item!, stranger.Purchase.Amount);
        _ = MuseumCollectionPopup.TryOpen(poster);

        ClickCat(friend);
        Assert.Same(friend, town.UntilShown<CatViewPopup>().Content.Model);
        town.Press(Key.Escape);
        ClickCat(stranger);
        town.OpenBox();

        Assert.True(town.Area.IsCatSummoned(stranger));

        // Waiting for the poster here also checks that it has come back after the card of the
        // first cat was closed.
        void ClickCat(CatData cat) => town.Click(town.UntilShown<MuseumCollectionPopup>().Object.AllInChildren<CatCollectionItem>()
            .Single(card => card.Content.Model == cat).Rect);
    }

    [Fact]
    public void At_midnight_open_lists_show_the_offers_of_the_new_day()
    {
        using var town = TestTown.Settled(days: 4);
        TestTown.SetBuildingState(town.Area.Buildings.Museum!, level: 1);
        town.Click("HudPanel/ArchCotopedialBTN");
        // The race of a cat on offer today is chosen, so the open page has an offer that may end
        // at midnight.
        var race = town.Area.OffersManager.Offers.First().CatModel.Race;
        var book = town.UntilShown<CatopediaPopup>();
        town.Click($"CatopediaPopup/Race_{race.Name}");
        PassMidnight();
        Assert.All(book.Object.AllInChildren<CatopediaItem>(), card => Assert.Same(race, card.Content.Model!.Race));
        AssertOffers(book);
        town.Press(Key.Escape);

        // The offers are read again, because the first midnight has replaced them. The poster
        // needs at least one cat on offer.
        _ = MuseumCollectionPopup.TryOpen(
            MuseumObject.InTown!.Collections.First(poster => town.Area.OffersManager.Offers.Any(offer => poster.HasItem(offer.CatModel))));
        var poster = town.UntilShown<MuseumCollectionPopup>();
        PassMidnight();
        AssertOffers(poster);

        void PassMidnight()
        {
            // The offers are copied before the step. If the new day brought the same set, the test
            // would prove nothing, so that fails too.
            var old = town.Area.OffersManager.Offers.ToHashSet();
            // Goes to one second past midnight in a single step, then runs shortly so that the
            // open list can catch up.
            town.World.Step((float)town.Area.GetTimeUntilDayChange().TotalSeconds + 1);
            town.Run(0.1);
            Assert.False(old.SetEquals(town.Area.OffersManager.Offers));
        }

        // Compares each card with the manager in both directions: a missing offer fails as well as
        // one that has ended.
        void AssertOffers(Popup list) => Assert.All(list.Object.AllInChildren<CatCard>(),
            card => Assert.Equal(town.Area.OffersManager.HasOffer(card.Content.Model!), card.Content.HasOffer));
    }

    [Fact]
    public void Only_a_full_poster_is_claimed_and_only_once()
    {
        using var town = TestTown.Settled(days: 3);
        var museum = town.Area.Buildings.Museum!;
        TestTown.SetBuildingState(museum, level: 1);
        var poster = MuseumObject.InTown!.Collections[0];
        // Has to listen before the first click, because only commands executed from now on are
        // collected.
        var claims = town.RecordCommands<Collection.Collect>();
        OpenPoster();
        town.Click("MuseumCollectionPopup/RewardButton");
        Assert.Empty(claims);
        Assert.Equal([TestTown.Say("cats.collections.bonus.locked")], town.Texts("TooltipPanel"));
        town.Press(Key.Escape);

        // Fills the poster without summoning: each missing cat is added to the house of the first
        // cat, and the poster is told of it separately.
        foreach (var cat in poster.Data.Items.OfType<CatData>().Where(cat => !town.Area.IsCatSummoned(cat)))
        {
            town.Area.Cats.AddCat(cat, town.Area.Cats[0].House!);
            poster.TryToUnlockItem(cat);
        }
        Assert.True(MuseumObject.InTown.HasActiveReward);
        OpenPoster();
        town.Click("MuseumCollectionPopup/RewardButton");
        // One command was sent and the button is gone, so the reward can't be claimed by another
        // click.
        Assert.Single(claims);
        Assert.NotNull(town.Find("MuseumCollectionPopup/Congratulation"));
        Assert.Null(town.Find("MuseumCollectionPopup/RewardButton"));
        Assert.Equal(poster.Data.Items.Count, town.World.Preferences.Get($"{poster.Data.Name}AmountModels", 0));
        Assert.False(MuseumObject.InTown.IsCollectionShown(MuseumObject.InTown.Collections[1]));

        // Goes through the list of posters each time and makes sure that its first entry leads to
        // the poster under test.
        void OpenPoster()
        {
            _ = CollectionsPopup.TryOpen();
            town.UntilShown<CollectionsPopup>();
            town.Click("CollectionsPopup/CollectionsItem_0/GoButton");
            Assert.Same(poster, town.UntilShown<MuseumCollectionPopup>().Collection);
        }
    }

    [Fact]
    public void A_poster_leads_a_cat_without_a_bed_to_the_shop()
    {
        using var town = TestTown.Settled(days: 3);
        TestTown.SetBuildingState(town.Area.Buildings.Museum!, level: 1);
        // Pairs each poster with each of its cats and takes the first cat for which the town has
        // no house. It gets all its tokens below, so that only the bed is missing.
        var (poster, cat) = MuseumObject.InTown!.Collections
            .SelectMany(poster => poster.Data.Items.OfType<CatData>(), (poster, cat) => (poster, cat))
            .First(entry => town.Area.Buildings.GetHouseForCat(entry.cat) is null);
        town.SetOwned(cat.Purchase.Item!, cat.Purchase.Amount);
        _ = MuseumCollectionPopup.TryOpen(poster);
        var cards = town.UntilShown<MuseumCollectionPopup>().Object.AllInChildren<CatCollectionItem>();

        // A cat that can't be summoned yet only shows a tooltip, and the poster stays open for the
        // next click.
        town.Click(cards.First(card => card.Content is { IsSummoned: false, CanBeSummoned: false }).Rect);
        Assert.Equal([TestTown.Say("ui.adv.desc.locked")], town.Texts("TooltipPanel"));
        town.Click(cards.Single(card => card.Content.Model == cat).Rect);
        town.UntilShown<SuggestUpgradeBuildingPopup>();
        town.Click("SuggestUpgradeBuildingPopup/AcceptButton");

        town.UntilShown<ShopPopup>();
        Assert.Null(town.Shown<MuseumCollectionPopup>());
    }

    [Fact]
    public void The_way_to_a_cat_on_offer_ends_at_its_card_in_the_shop()
    {
        using var town = TestTown.Settled(days: 10);
        var cat = town.Area.Config.Cats.First(town.Area.OffersManager.HasOffer);
        town.SetOwned(cat.Purchase.Item!, 0);

        // For a cat on offer that has no tokens, this opens the shop instead of the card.
        CatViewPopup.TryToOpen(cat.GetCatStatusInfo());

        var shop = town.UntilShown<ShopPopup>();
        town.Until(() => shop.IsReady);
        // SingleOrDefault throws if two cards are highlighted. If none is, the comparison below
        // fails on null.
        var pointedAt = shop.Object.AllInChildren<ShopItemView>().SingleOrDefault(card => card.IsHighlight);
        Assert.Same(town.Area.OffersManager.GetOffer(cat), pointedAt?.Model);
    }

    /// <summary>
    /// Works only while the open page of the book holds the cat, as the card is found by the cat's
    /// name.
    /// </summary>
    private static void ClickCard(TestTown town, CatData cat) => town.Click($"CatopediaPopup/CatopediaItem_{cat.Name}");
}
