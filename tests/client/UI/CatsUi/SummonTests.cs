/*
 * Plays the way from the first gift of a new game to the first cat, and checks what is on screen
 * and what the area holds at each stage. OpenGift takes the player's way through the bubble over
 * the gift, while BeginSummon goes straight to Lucky's card. Where a test wants the summon, the
 * house is built first, since without one the tags lead to a building suggestion. Hooks that watch
 * frames must be set before the steps they watch, because they see nothing of earlier frames.
 */
using Game.Gameboard;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>From the first name tags to the first cat, in a new game.</summary>
public sealed class SummonTests : IDisposable
{
    private readonly TestTown _town = new();

    private CatData Lucky => _town.Lucky;
    /// <summary>
    /// Opacity from 0 (clear) to 1 (black out). A missing or inactive layer counts as 0, so this
    /// can be read on any frame.
    /// </summary>
    private float Darkness => _town.World.Find("BlockLayer") is { Active: true } layer ? layer.Get<Image>()!.Color.A : 0;
    private long Tags => Lucky.GetCatStatusInfo().InventoryTokens;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void The_box_is_never_drawn_over_the_town()
    {
        _town.BuildLuckysHouse();
        var strays = new List<string>();
        // Looks at each drawn frame, since a single bad one would be gone by the end. Names are
        // collected instead of asserted here, so that a failure tells which camera it was.
        _town.World.On(Stage.Draw, () =>
        {
            foreach (var camera in _town.World.Active<Camera>())
                if (camera is { IsStudio: true, Target: null }) strays.Add(camera.Object.Name);
        });
        OpenGift();
        _town.UntilShown<CatViewPopup>();
        Assert.Empty(strays);
    }

    [Fact]
    public void The_gift_leads_through_the_tokens_and_the_summon_to_a_cat_that_leaves_its_house()
    {
        _town.BuildLuckysHouse();
        // Recording starts before the gift is opened, so a summon sent too early would be counted
        // too.
        var summons = _town.RecordCommands<Cat.Summon>();
        OpenGift();
        _town.UntilShown<TokenPopup>();
        Assert.NotNull(_town.Find("TokenPopup/CatopediaItem"));
        _town.Press(Key.Escape);

        var card = _town.UntilShown<CatViewPopup>();
        // Clicks on a box that is still falling don't count, and a summon can't be cancelled.
        for (var knock = 0; knock < 3; knock++) _town.ClickPixel(_town.World.Screen.Size / 2);
        _town.Press(Key.Escape);
        _town.Run(seconds: 5);
        // The box still stands and the finished card's button is missing: neither the early clicks
        // nor Escape had any effect.
        Assert.NotNull(_town.Find("CatViewPopup/GiftBox"));
        Assert.Null(_town.Find("CatViewPopup/BtnFindCat"));

        _town.OpenBox();
        // Single also proves that the knocks and the opening together sent one command, not
        // several.
        var cat = Assert.Single(summons).Cat.GetObject()!;
        Assert.Same(cat.Unit, card.Content.Cat);
        Assert.Null(_town.Find("CatViewPopup/NextCat"));
        _town.Run(seconds: 1);
        // The cat is still at home after a second, so it is the click below that lets it out.
        Assert.True(cat.IsAtHome);
        _town.Click("CatViewPopup/BtnFindCat");
        _town.Until(() => !cat.IsAtHome && _town.View.IsCatSelected(cat));
    }

    [Fact]
    public void A_new_cat_is_let_out_when_another_screen_closes_its_card()
    {
        BeginSummon();
        _town.OpenBox();
        _town.Click("CatViewPopup/BtnFindToken");
        _town.UntilShown<FindItemPopup>();
        _town.Click("FindItemPopup/Hunt/GoButton");
        _town.UntilShown<ThBriefingPopup>();
        Assert.Null(_town.Shown<CatViewPopup>());
        Assert.False(_town.View.Cats.Single().IsAtHome);
    }

    [Fact]
    public void A_refused_summon_closes_the_card()
    {
        var card = BeginSummon();
        // The tags are taken away while the card is already open, so the summon is refused at the
        // opening of the box and not before.
        _town.SetOwned(Lucky.Purchase.Item!, 0);
        _town.ExpectsErrors = true;
        _town.OpenBox();
        // OpenBox also returns when the card closes, so a refusal doesn't leave it waiting.
        Assert.True(card.IsClosed);
        Assert.Empty(_town.Area.Cats);
    }

    [Fact]
    public void Without_a_house_the_tags_lead_to_the_suggestion_to_build_one()
    {
        OpenGift();
        var darkest = 0f;
        // Keeps the highest value of all frames up to the suggestion; 0 at the end means that no
        // frame was darkened.
        _town.World.On(Stage.FrameEnd, () => darkest = Math.Max(darkest, Darkness));
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        Assert.Null(_town.Shown<CatViewPopup>());
        Assert.Equal(0, darkest);
    }

    [Fact]
    public void Between_the_tags_and_the_box_the_screen_is_dark()
    {
        _town.BuildLuckysHouse();
        OpenGift();
        var tags = _town.UntilShown<TokenPopup>();
        // Starts at full darkness, so a lighter frame in the gap lowers it: one frame at 0.4 would
        // leave 0.4 and fail the test.
        var least = 1f;
        _town.World.On(Stage.FrameEnd, () =>
        {
            // The gap lasts from the closing of the tags until the card is fully open. A card that
            // is found but still opening belongs to the gap.
            if (tags.IsClosed && _town.Game.UI.FindOpenedPopup<CatViewPopup>() is not { IsOpened: true })
                least = Math.Min(least, Darkness);
        });
        _town.Until(() => _town.Game.UI.FindOpenedPopup<CatViewPopup>() is { IsOpened: true });
        Assert.Equal(1, least);
    }

    [Fact]
    public void A_restart_at_any_moment_leaves_the_tags_or_the_cat()
    {
        BeginSummon();
        // Each row gives the knocks on the box and the seconds to wait before the kill: untouched,
        // knocked twice, and a second after the third knock.
        foreach (var (knocks, seconds) in (ReadOnlySpan<(int, double)>)[(0, 0), (2, 0), (3, 1)])
        {
            _town.Run(seconds: 1);
            for (var knock = 0; knock < knocks; knock++) _town.Click("CatViewPopup/GiftBox");
            _town.Run(seconds);
            _town.Kill();
            // Before the box has opened for good, the full price must still be owned and no cat
            // may exist. Lucky and Area are read through the town again, not kept from before the
            // kill.
            Assert.Equal((0, Lucky.Purchase.Amount), (_town.Area.Cats.Count, Tags));
            _town.OpenCard(Lucky);
        }
        _town.OpenBox();
        _town.Restart();
        // Once the cat is there the tags are spent. It then leaves its house without a click on
        // the card, which the restart has closed.
        Assert.Equal((1, 0L), (_town.Area.Cats.Count, Tags));
        _town.Until(() => !_town.View.Cats.Single().IsAtHome);
    }

    /// <summary>
    /// The rows make 1, 100, 8 and 24 flying tokens.
    /// </summary>
    [Theory, InlineData(1, 1), InlineData(1, 100), InlineData(4, 2), InlineData(12, 2)]
    public void Tokens_that_complete_no_cat_fly_into_the_book_within_five_seconds(int cats, int tags)
    {
        var gains = _town.Area.Config.Cats.TakeLast(cats).Select(cat => cat.Purchase.Select(tags)).ToList();
        // At most 2 are owned, even where the popup is told of 100, so the inventory stays short
        // of a cat.
        foreach (var gain in gains) _town.SetOwned(gain.Item!, Math.Min(tags, 2));
        TokenPopup.TryOpen([new ItemAmount(_town.Area.Config.CoinItem, 5), .. gains]);
        _town.Until(() => _town.Shown<TokenPopup>() is not null);
        // A set, because the same token is seen on many frames and must count once. The coins in
        // the list add nothing to the expected cats * tags.
        var (start, flown) = (_town.World.Clock.Time, new HashSet<ClaimItem>());
        _town.Until(() =>
        {
            foreach (var token in _town.World.Active<ClaimItem>()) flown.Add(token);
            return _town.Shown<TokenPopup>() is null;
        });
        Assert.InRange(_town.World.Clock.Time - start, 1, 5);
        Assert.Equal(cats * tags, flown.Count);
    }

    [Fact]
    public void The_token_popup_waits_for_the_screens_that_the_current_one_opens()
    {
        _town.CallLucky();
        _town.CloseDialogs();
        _town.Click("HudPanel/ArchCotopedialBTN");
        _town.UntilShown<CatopediaPopup>();
        // Asked for while the catopedia is open, so it has to wait for that screen and for the
        // card opened from it.
        TokenPopup.TryOpen([_town.Area.Config.Cats[^1].Purchase.Select(1)]);

        _town.Click("CatopediaItem_CatLucky");
        _town.UntilShown<CatViewPopup>();
        _town.Press(Key.Escape);
        _town.UntilShown<CatopediaPopup>();
        _town.Press(Key.Escape);

        _town.UntilShown<TokenPopup>();
    }

    [Fact]
    public void Of_two_suggestions_for_a_bed_the_later_one_is_shown()
    {
        // Both cats are fully paid for but nothing has been built, so both requests turn into
        // suggestions. They are made back to back, before the town runs on.
        CatViewPopup.TryToOpen(Complete(_town.Area.Config.Cats[0]));
        CatViewPopup.TryToOpen(Complete(_town.Area.Config.Cats[1]));

        _town.UntilShown<SuggestUpgradeBuildingPopup>();

        CatStatus.Content Complete(CatData cat)
        {
            // The tokens are set before the status is read, so that the content counts them.
            _town.SetOwned(cat.Purchase.Item!, cat.Purchase.Amount);
            return cat.GetCatStatusInfo();
        }
    }

    [Fact]
    public void Items_other_than_tokens_are_skipped()
    {
        // Neither entry gives a token to show: one is coins, the other an amount of zero.
        TokenPopup.TryOpen([new ItemAmount(_town.Area.Config.CoinItem, 5), Lucky.Purchase.Select(0)]);
        // The queue must be empty and have nothing in progress; a request left hanging would block
        // the catopedia opened next.
        _town.Until(() => _town.Game.UI.Queue is { IsEmpty: true, CurrentPromise: null });
        _town.Click("HudPanel/ArchCotopedialBTN");
        _town.UntilShown<CatopediaPopup>();
    }

    /// <summary>
    /// Turns the view to the prize first, because its bubble can be clicked only while it is on
    /// screen.
    /// </summary>
    private void OpenGift()
    {
        _town.LookAt(_town.World.Find("CoinsPrize_0")!.Transform.Position);
        _town.Click("BubblePopup_UIBubbleIconAttention");
    }

    /// <summary>
    /// The house and the tags come before the card, whose content is read from the area at the
    /// moment it is opened.
    /// </summary>
    private CatViewPopup BeginSummon()
    {
        _town.BuildLuckysHouse();
        _town.CollectGifts();
        return _town.OpenCard(Lucky);
    }
}
