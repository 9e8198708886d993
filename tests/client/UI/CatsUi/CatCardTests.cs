/*
 * Plays through the card of the town's first cat: its layout, feeding, the dialogs that come when
 * something is missing, paging, stroking and the way to the cat's house. Every test gets its own
 * settled town, because xUnit creates the class anew each time. State such as levels and owned
 * items is written straight into the area, usually before the card opens, and then the tests click
 * by path and wait for the popup that should follow.
 */
using System.Numerics;
using System.Reflection;
using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Story;
using Game.Gameboard;
using Game.UI.Bubbles;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.Platform.Scenarios;

namespace ClientTests;

public sealed class CatCardTests : IDisposable
{
    private const string Feed = "CatViewPopup/FeedButton", Badge = Feed + "/NotificationView";
    /// <summary>
    /// For reaching private instance fields, which the tests read or overwrite through reflection.
    /// </summary>
    private const BindingFlags Hidden = BindingFlags.Instance | BindingFlags.NonPublic;

    private readonly TestTown _town = TestTown.Settled(days: 3);

    private Cat Cat => _town.Area.Cats[0];
    private Item Fish => _town.Area.Config.FoodItem;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void In_an_upright_window_the_room_covers_the_town()
    {
        _town.World.Screen.Size = new(700, 1100);
        var card = _town.OpenCard(Cat.Data);
        // Both pixels must hit something inside the card. A pixel that hits nothing, or something
        // of the town, gives null here and fails.
        Assert.All([new Vector2(5, 150), new Vector2(350, 950)],
            pixel => Assert.Same(card, _town.World.Pointers.HitTest(pixel).Object?.InParents<CatViewPopup>()));
    }

    [Fact]
    public void Buttons_that_a_greeting_would_swallow_are_hidden_until_the_cat_has_spoken()
    {
        var context = new ScenarioContextRoot(_town.Game, _town.World.Clock);
        // The context is set on the type, and it is in place before the greeting is invoked with a
        // child of it.
        ScenarioActor.Context = context;
        context.Setup(_town.Game);
        _town.OpenCard(Cat.Data);
        _town.Run(seconds: 1);
        // The query is lazy, so each Assert.All below looks the three parts up again.
        var parts = new[] { "RightPanel", "Bottom", "Corners" }.Select(name => _town.Find($"CatViewPopup/{name}")!.Object.Get<CanvasGroup>()!);

        // The greeting isn't awaited. It goes on while Until lets the town run, and waits for the
        // click on the arrow.
        _ = CatGreeting.AtPortrait().AddTextPart("tutor.text.t_catview_moon_hello").Invoke(context.CreateChild());
        _town.Until(() => _town.Find("SpeechPopup/NextArrow") is not null);
        Assert.All(parts, part => Assert.Equal(0, part.Alpha));

        _town.Click("SpeechPopup/NextArrow");
        _town.Run(seconds: 1);
        Assert.All(parts, part => Assert.Equal(1, part.Alpha));
    }

    [Fact]
    public void A_triple_click_buys_one_meal_and_two_clicks_a_second_buy_two()
    {
        Prepare(level: 2, fish: 2000);
        Assert.NotNull(_town.Find(Badge));
        // The cost reads as owned/needed: 2000 fish are shortened to 2K, and this meal takes 30.
        Assert.Equal(["2K/30"], _town.Texts("CatViewPopup/Costs"));
        _town.Click(Feed);
        _town.ClickPixel(_town.Hand.Pointer);
        Assert.Equal(3, Cat.Level.Value);
        Assert.Contains("Level 3", _town.Texts("CatViewPopup/RightPanel"));
        // Each entry is the rest before a click and the level expected after it. The first is the
        // third click of the triple click, 0.25 s after the second, and buys nothing. Rests of 0.4
        // s and 0.45 s buy a meal each, and the last two quick clicks leave the level at 5.
        foreach (var (rest, level) in (ReadOnlySpan<(double, int)>)[(0.25, 3), (0.4, 4), (0.45, 5), (0.25, 5), (0.25, 5)])
        {
            _town.Run(rest);
            _town.ClickPixel(_town.Hand.Pointer);
            Assert.Equal(level, Cat.Level.Value);
        }
    }

    [Fact]
    public void The_Catopedia_has_a_badge_while_a_cat_can_be_fed()
    {
        SetLevel(2);
        _town.SetOwned(Fish, 0);
        // The badge is switched off while there are no fish, so the search has to include inactive
        // objects.
        var badge = _town.Find("HudPanel/ArchCotopedialBTN")!.Object.InChildren<NotificationView>(inactive: true)!.Object;
        // These amounts are added, not set: the player has 1 fish, then 31, then 1 again, and a
        // meal at level 2 costs 30.
        foreach (var (fish, canFeed) in new[] { (1, false), (30, true), (-30, false) })
        {
            _town.Do(new AdminAddItems(new ItemAmount(Fish, fish)));
            _town.Run(seconds: 0.1);
            Assert.Equal(canFeed, badge.Active);
        }
    }

    [Fact]
    public void Missing_fish_are_offered_and_the_cat_is_fed_once_they_are_bought()
    {
        _town.SetOwned(_town.Area.Config.PremiumItem, 500);
        Prepare(level: 2, fish: 8);
        Assert.Null(_town.Find(Badge));
        Assert.Equal(["8/<color=#D5454D>30</color>"], _town.Texts("CatViewPopup/Costs"));
        _town.Click(Feed);
        _town.UntilShown<NotEnoughResourcesPopup>();
        _town.Click("NotEnoughResourcesPopup/BuyButton");
        // The purchase alone finishes the meal: Feed isn't clicked a second time.
        _town.Until(() => Cat.Level.Value == 3);
    }

    [Fact]
    public void The_first_cost_that_is_short_decides_which_dialog_comes()
    {
        // The level comes first because FeedCost depends on it. The costs are emptied before
        // Prepare sets the fish, since the loop would otherwise take away fish that are among
        // them.
        SetLevel(5);
        foreach (var cost in Cat.Level.FeedCost) _town.SetOwned(cost.Item!, 0);
        Prepare(level: 5, fish: 2000);
        _town.Click(Feed);
        _town.UntilShown<BuyTokenPopup>();
        _town.Press(Key.Escape);
        // With 9 of the cat's own tokens that cost is no longer the first one short, so the same
        // click now leads to the dialog for the next.
        _town.SetOwned(Cat.Data.Purchase.Item!, 9);
        _town.Click(Feed);
        _town.UntilShown<FindItemPopup>();
        Assert.Null(_town.Find("FindItemPopup/Shop"));
    }

    [Fact]
    public void A_training_ground_that_is_too_small_is_suggested_and_one_that_is_missing_is_named()
    {
        var reopened = false;
        SetLevel(12);
        _town.SetOwned(Fish, 2000);
        var ground = _town.Area.Buildings.TrainingGround!;
        TestTown.SetBuildingState(ground, level: 1);
        // The callback must not run when the player leaves the card through the suggestion, which
        // the last assertion checks.
        CatViewPopup.TryToOpen(Cat.Data.GetCatStatusInfo(), () => reopened = true);
        _town.UntilShown<CatViewPopup>();

        // Taking the ground out of the manager's own list makes the town look as if it had none.
        // The list is the live one, so adding the ground again restores the town for the second
        // half.
        var byCategory = typeof(BuildingManager).GetField("_byCategory", Hidden)!.GetValue(_town.Area.Buildings);
        var buildings = ((Dictionary<ItemCategory, List<Building>>)byCategory!)[ItemCategory.TrainingGround];
        buildings.Remove(ground);
        _town.Click(Feed);
        _town.UntilShown<FlyingTextPopup>();
        Assert.Contains(_town.Game.Localization.Get(ground.Item.TitleID), _town.Texts("FlyingTextPopup_Instance").Single());

        buildings.Add(ground);
        _town.Click(Feed);
        _town.UntilShown<SuggestUpgradeBuildingPopup>();
        _town.Click("SuggestUpgradeBuildingPopup/AcceptButton");
        _town.Until(() => _town.Shown<CatViewPopup>() is null);
        Assert.False(reopened);
    }

    [Fact]
    public void Paging_wraps_round_and_keeps_one_model_on_the_stage()
    {
        var card = _town.OpenCard(Cat.Data);
        var preview = card.Object.InChildren<UIRendererCatView>()!;
        // The card starts at the first cat, so one step back lands on the last one and the next
        // step forward returns.
        _town.Click("CatViewPopup/PreviousCat");
        Assert.Same(_town.Area.Cats[^1], card.Content.Cat);
        _town.Click("CatViewPopup/NextCat");
        Assert.Same(Cat.Data, preview.Model);
        Assert.Single(preview.Stage.Anchor.Children);

        _town.World.Screen.Size = new(1280, 720);
        _town.Run(seconds: 0.1);
        // The picture of the cat is rendered at the height of the window, so its target has to
        // follow the new size.
        Assert.Equal(720, preview.RenderCamera.Target!.Height);

        _town.Click("CatViewPopup/FullScreenButton");
        // The first Escape only leaves the full screen. The second closes the card, which must
        // also clear the stage and let go of the render target.
        _town.Press(Key.Escape);
        Assert.True(card.IsOpened);
        _town.Press(Key.Escape);
        _town.Until(() => card.IsClosed);
        Assert.Empty(preview.Stage.Anchor.Children);
        Assert.Null(preview.RenderCamera.Target);
    }

    [Fact]
    public void A_stroke_makes_the_cat_react_and_a_drag_only_turns_it()
    {
        var card = _town.OpenCard(Cat.Data);
        var preview = card.Object.InChildren<UIRendererCatView>()!;
        _town.Run(seconds: 2);
        var (rest, sitting) = (preview.Anchor!.LocalRotation, preview.Animator!.State);
        var head = card.HeadReactionArea.GetCenterOfRectTransformInScreenSpace();
        // The drag starts on the head, an area that reacts to strokes, to show that a moving
        // pointer turns the cat without setting off a reaction. The turn has gone back by 1.1 s
        // later.
        _town.DragPixel(head, head + new Vector2(80, 0));
        Assert.NotEqual(rest, preview.Anchor.LocalRotation);
        Assert.Equal(sitting, preview.Animator.State);
        _town.Run(seconds: 1.1);
        Assert.Equal(rest, preview.Anchor.LocalRotation);

        _town.ClickPixel(card.BodyReactionArea.GetCenterOfRectTransformInScreenSpace());
        _town.Run(seconds: 0.1);
        Assert.InRange(preview.Animator.Get("ReactionAnimationType"), 2, 3);
        Assert.NotEqual(sitting, preview.Animator.State);
    }

    [Fact]
    public void The_followed_cat_opens_its_card_which_leads_to_its_house()
    {
        _town.Until(() => !Cat.GetObject()!.IsAtHome);
        _town.View.TryToFollowCat(Cat.GetObject()!);
        // The first call starts following the cat; the second, for a cat that is already followed,
        // opens its card.
        _town.View.TryToFollowCat(Cat.GetObject()!);
        _town.UntilShown<CatViewPopup>();
        _town.Click("CatViewPopup/BtnHouse");
        _town.Until(() => _town.View.SelectedBuilding?.Unit == Cat.House);
    }

    /// <summary>
    /// Opens the card last, so that it shows the state set here. Level 3 of the training ground is
    /// enough for the meals that lead from level 2 to 5.
    /// </summary>
    private void Prepare(int level, int fish)
    {
        SetLevel(level);
        TestTown.SetBuildingState(_town.Area.Buildings.TrainingGround!, level: 3);
        _town.SetOwned(Fish, fish);
        _town.OpenCard(Cat.Data);
    }

    /// <summary>
    /// Walks the chain of levels from the start of the cat's rarity and writes the result into the
    /// private field, so nothing is paid and no command runs. A level below the start gives the
    /// start level, and one beyond the end of the chain fails on null.
    /// </summary>
    private void SetLevel(int level)
    {
        var data = Cat.Data.Rarity.StartLevel;
        while (data.Level < level) data = data.Next!;
        typeof(Level).GetField("_current", Hidden)!.SetValue(Cat.Level, data);
    }
}
