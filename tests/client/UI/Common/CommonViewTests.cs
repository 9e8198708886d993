/*
 * Checks the small views that many screens reuse, such as items, price buttons, lists, countdowns,
 * energy bars and tool tips. Make loads a view by the name of its type and puts it on the overlay
 * layer; a test then fills it through Setup and reads it back with Texts or from its components.
 * Many tests fill the same view twice, because leftovers of the first content are what they look
 * for. Layout, animation and countdowns move with the world's clock, so the town has to run a
 * little before they are read.
 */
using System.Numerics;
using System.Text;
using Game.DebugMenus;
using Game.UI;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using static Game.UI.Common.CatStatusContentComparer;

namespace ClientTests;

/// <summary>The views that screens share, each made from its widget file.</summary>
public sealed class CommonViewTests : IDisposable
{
    private readonly TestTown _town = new();

    private GameAreaData Config => _town.Area.Config;
    /// <summary>
    /// Parent of the views made here, so that they are laid out and drawn like those of a real
    /// popup.
    /// </summary>
    private SceneObject Screen => _town.Game.UI[UIManager.Layers.Overlay].PopupsRoot.Object;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void Times_are_told_in_their_two_largest_units()
    {
        // Below zero counts as 0s. 4330 seconds are 1 h 12 min 10 s, and the 10 seconds are
        // dropped; 90,000 are 25 hours, thus 1d 1h. A smaller unit of zero is still written, as in
        // 1m 0s.
        double[] seconds = [-5, 59, 60, 4330, 90_000];
        Assert.Equal(["0s", "59s", "1m 0s", "1h 12m", "1d 1h"], seconds.Select(time => TimeSpan.FromSeconds(time).ToUserFrendlyString()));
    }

    [Fact]
    public void A_token_shows_its_cat_unless_it_is_anonymous()
    {
        var (view, tokens) = (Make<ItemView>(), Config.Cats[0].Purchase);
        var icon = view.ItemRoot.Get<ItemIcon>()!;
        view.Setup(new(tokens));
        Assert.Equal("CatLuckyTagItemView", view.Object.Name);
        Assert.EndsWith("CatRarityRareCircle", icon.Background!.Name);
        // The same view is filled again, so the cat's picture and name from the first Setup have
        // to be cleared.
        view.Setup(new(tokens, isAnonymous: true));
        Assert.Equal(("TokenItemView", null), (view.Object.Name, icon.Foreground));
        Assert.EndsWith("CatRarityLockedCircle", icon.Background.Name);

        var reward = Make<RequestRewardItem>();
        // A range is written only if both ends are set; if one is 0, the other stands alone. Large
        // numbers are shortened, so 2500 becomes 2.5K.
        foreach (var (min, max, text) in (ReadOnlySpan<(int, int, string)>)[(5, 2500, "5-2.5K"), (5, 0, "5"), (0, 7, "7")])
        {
            reward.Setup(new PossibleItemAmount(tokens.Item, min, max));
            Assert.Equal([text], Texts(reward));
        }
    }

    [Fact]
    public void A_popup_paints_effects_that_were_made_for_the_scene()
    {
        // A texture of its own marks the effect, so that its batch can be told from all others by
        // reference.
        var spark = new Texture("Spark", 1, 1);
        var frame = _town.World.Create<RectTransform>("Frame", Screen);
        var effect = _town.World.Create<RectTransform>("Effect", frame);
        effect.Add(new Particles { Rate = 100, Picture = new("Spark", spark, new(0, 0, 1, 1), new(10)) });
        Assert.False(IsPainted());
        // The fixer sits on the frame, not on the effect, and so has to reach the particles below
        // it.
        frame.Add<ParticleSystemSortOrderFixer>();
        Assert.True(IsPainted());

        // Gives the particles time to appear, draws the canvases and looks for the marked texture
        // among the batches.
        bool IsPainted()
        {
            _town.Run(seconds: 0.2);
            _town.World.Canvases.Draw();
            foreach (var batch in _town.World.Canvases.Picture.Batches) if (batch.Texture == spark) return true;
            return false;
        }
    }

    [Fact]
    public void The_developers_overlay_measures_its_controls_in_pixels()
    {
        var button = _town.World.Create<RectTransform>("Window", Screen).Add<Button>();
        // The row and the label must exist before the skin is applied, since Apply works on what
        // it finds below the button.
        var (padding, label) = (button.Object.Add<Row>(), _town.World.Create<RectTransform>("Label", button.Object).Add<Label>());
        _town.World.Screen.Size = new(2880, 2160);
        new DebugMenuSkin(2880, 2160).Apply(button.Object);
        Assert.Equal((new Edges(8), 28.5f), (padding.Padding, label.FontSize));
    }

    [Fact]
    public void A_price_button_grows_with_its_items_between_its_bounds()
    {
        var button = Make<ButtonWithItemsView>();
        ItemAmount coins = new(Config.CoinItem, 1200), fish = new(Config.FoodItem, 5);
        // Two items and a label: the coins stand as 1200 in full, not as 1.2K, and the width lies
        // within the wider range.
        button.Setup(new ButtonWithItemsView.Content().SetLabelAsTextId("cats.card.feed").SetItems([coins, fish]));
        Assert.Equal(["Feed", "1200", "5"], Texts(button));
        Assert.InRange(button.Rect.Size.X, 300, 559);
        // New content replaces the old entirely: the label and the coins are gone, and the button
        // shrinks to exactly 180.
        button.Setup(new ButtonWithItemsView.Content().SetItem(fish));
        Assert.Equal(["5"], Texts(button));
        Assert.Equal(180, button.Rect.Size.X);

        var list = Make<ItemsButtonView>();
        list.Setup(new ItemsButtonView.Content().SetTextLabel("Take").SetItemsArray([coins, fish]));
        Assert.Equal(["1200", "5"], Texts(list));
    }

    [Fact]
    public void The_price_on_a_disabled_button_stays_grey_when_the_button_is_filled_again()
    {
        // Built from text because the style has to be given in the scene.
        const string scene = "<scene><buttonWithItemsView style=\"btn.green\"/></scene>";
        var button = _town.World.Loader.Create(new SceneFile("Button", new MemoryStream(Encoding.UTF8.GetBytes(scene))), Screen);
        button.Get<ButtonWithItemsView>()!.Button.Interactable = false;
        // Fills the button twice and notes the colour of the price each time. ToList runs both
        // rounds once and in order; without it the later reads would fill the button again.
        var colors = Enumerable.Range(0, 2).Select(_ =>
        {
            button.Get<ButtonWithItemsView>()!.Setup(new ButtonWithItemsView.Content().SetAmount("10"));
            _town.Run(seconds: 0.1);
            return button.AllInChildren<Label>().Single(label => label.Text == "10").Color;
        }).ToList();
        Assert.Equal(colors[0], colors[1]);
    }

    [Fact]
    public void A_list_stands_in_the_middle_until_it_overflows()
    {
        var list = Make<ItemsScrollView>();
        var cell = new ItemView.Content(Config.CoinItem, "1");
        var only = list.Setup<ItemView.Content, ItemView>([cell])[0];
        _town.Run(seconds: 0.1);
        // A single cell has its middle on the middle of the list, give or take one unit.
        Assert.Equal(list.Transform.Position.X, only.Transform.Position.X, tolerance: 1);
        Assert.Null(_town.Find("ItemsScrollView/MoreRight"));

        var first = list.Setup<ItemView.Content, ItemView>(Enumerable.Repeat(cell, 30))[0];
        _town.Run(seconds: 0.1);
        // With 30 cells the first stands at the left edge: adding half the list's width measures
        // from that edge, and the result must be less than one cell.
        Assert.InRange(first.Transform.Position.X + list.Rect.Size.X / 2, 0, first.Rect.Size.X);
        Assert.NotNull(_town.Find("ItemsScrollView/MoreRight"));
        Assert.Null(_town.Find("ItemsScrollView/MoreLeft"));
    }

    [Fact]
    public void An_upright_list_shows_whether_it_goes_on_above_or_below()
    {
        // The content is 300 high in a window of 100, so there is something to scroll to in both
        // directions.
        const string scene = """
            <scene>
              <node name="List" class="ScrollRect ScrollRectWithIndicators" size="100">
                <node ref="Content" size="100 300"/>
                <node ref="_upIndicator"/>
                <node ref="_downIndicator"/>
              </node>
            </scene>
            """;
        var list = _town.World.Loader.Create(new SceneFile("List", new MemoryStream(Encoding.UTF8.GetBytes(scene))), Screen);
        // Skip(1) leaves out the content, so the indicators come as up, then down. The query is
        // lazy and reads their state anew for each row.
        var (scroll, indicators) = (list.Get<ScrollRect>()!, list.Transform.Children.Skip(1).Select(child => child.Object));
        // Position 1 is the top, where only the lower indicator shows, and 0 is the bottom, where
        // only the upper one does.
        foreach (var (place, above, below) in (ReadOnlySpan<(float, bool, bool)>)[(1, false, true), (0.5f, true, true), (0, true, false)])
        {
            scroll.NormalizedPosition = new(0, place);
            _town.Run(seconds: 0.1);
            Assert.Equal([above, below], indicators.Select(indicator => indicator.ActiveSelf));
        }
    }

    [Fact]
    public void Countdowns_tell_of_their_end_once()
    {
        // The lambdas and Ask capture these variables, so changing the time below moves both
        // countdowns without a new Setup.
        var (left, ends, asked) = (TimeSpan.FromSeconds(5), 0, 0);
        var (cooldown, status) = (Make<CooldownView>(), Make<TimeStatus>());
        cooldown.Setup(new CooldownView.Content().SetTimeFunction(() => left).SetZeroTimeHandler(() => ends++));
        // Set up three times on purpose: a repeated Setup must replace the former one, so that a
        // single step asks for the time once and not three times.
        for (var i = 0; i < 3; i++) status.Setup(left, Ask, hideOnFinish: true);
        _town.World.Step(0.01f);
        Assert.Equal(1, asked);

        foreach (var (seconds, expectedEnds) in (ReadOnlySpan<(int, int)>)[(4, 0), (0, 1), (60, 2)])
        {
            left = TimeSpan.FromSeconds(seconds);
            _town.Run(seconds: 0.1);
            Assert.Equal(expectedEnds, ends);
        }
        Assert.Equal(["1m 0s"], Texts(cooldown));
        // Once hidden at zero, the status stays hidden, although the time has since gone back up
        // to a minute.
        Assert.False(status.Object.ActiveSelf);

        TimeSpan Ask()
        {
            asked++;
            return left;
        }
    }

    [Fact]
    public void Energy_runs_to_its_value_and_takes_the_colour_of_its_threshold()
    {
        var (view, theme) = (Make<EnergyView>(), _town.World.Canvases.Theme);
        var (low, middle) = (theme.Sprite("bar_coral"), theme.Sprite("bar_sea"));
        // A threshold is the upper end of its colour, in percent. 5 of 10 is 50, above 30 but
        // within 70, and takes the middle sprite; 2 of 10 is 20 and takes the low one.
        view.Setup(new EnergyView.Content().SetEnergy(5, 10).SetSliderThreshold(70, middle).SetSliderThreshold(30, low));
        var fill = view.Object.InChildren<Slider>()!.Fill!.Object.Get<Image>()!;
        Assert.Equal(("5 / 10", middle), (Texts(view).Single(), fill.Sprite));
        view.UpdateEnergy(2, 0.5f);
        // Runs a little longer than the half second of the animation, so that the bar has arrived.
        _town.Run(seconds: 0.6);
        Assert.Equal(("2 / 10", low), (Texts(view).Single(), fill.Sprite));

        var status = Make<EnergyStatus>();
        // A maximum of 0 must give an empty bar and not the result of a division by zero.
        status.Setup(0, 0);
        Assert.Equal(0, status.Object.InChildren<Slider>()!.Value);
    }

    [Fact]
    public void Cats_are_sorted_in_five_groups_and_ties_by_name()
    {
        var lucky = _town.CallLucky().Unit;
        // Sorted by translated name, so common[0] comes before common[1] whenever the name
        // decides.
        var common = Config.Cats.Where(cat => cat.Rarity.Id == 1).OrderBy(Name, StringComparer.Ordinal).ToList();
        var mythic = Config.Cats.First(cat => cat.Rarity.Id == 5);
        // The groups in order: owned, on offer, enough tokens, some tokens, none. Within the
        // fourth the mythic cat leads with a single token, and of the common ones the nearly
        // complete one comes first, although its name is later.
        CatStatus.Content[] expected =
        [
            new(lucky, null, 0, false),
            new(null, common[0], 0, hasOffer: true),
            new(null, mythic, mythic.Purchase.Amount, false),
            new(null, mythic, 1, false),
            new(null, common[1], common[1].Purchase.Amount - 1, false),
            new(null, common[0], 1, false),
            new(null, mythic, 0, false),
        ];
        // Sorting starts from the reverse order, so a comparer that calls everything equal would
        // fail.
        Assert.Equal(expected, expected.Reverse().Order(DefaultComparer));
        // This comparer puts the same two cats the other way round than the default one.
        Assert.True(LevelComparer.Compare(expected[5], expected[4]) < 0);
        // A content with neither unit nor data has no name to read; it must give a tie and not an
        // exception. The same goes for its progress below, which has no price to divide by.
        Assert.Equal(0, NameComparer.Compare(expected[6], new()));
        Assert.Equal(0, new CatStatus.Content().TokenProgress);

        var view = Make<CatView>();
        view.Setup(expected[3]);
        Assert.Equal(["???"], Texts(view));
        // The language is changed without a new Setup: the hidden name must not be replaced by a
        // translated one.
        _town.Game.Localization.SetLocalization("fr");
        Assert.Equal(["???"], Texts(view));

        string Name(CatData cat) => _town.Game.Localization.Get(cat.TitleID);
    }

    [Fact]
    public void A_tool_tip_opens_towards_the_middle_and_is_the_only_one()
    {
        var element = Make<ItemIcon>().Rect;
        // Left of and below the middle, so the bubble has to open to the top right.
        element.AnchoredPosition = new(-500, -300);
        ToolTip.ShowText("first", element, ToolTip.POSITION.Automatic, lifeTime: 5);
        // The first tip still has its five seconds left, so it disappears because of the second
        // and not by age.
        ToolTip.ShowText("second", element, ToolTip.POSITION.Automatic, lifeTime: 5);
        _town.Run(seconds: 0.1);
        var bubble = _town.Find(nameof(ToolTipBubble))!.Object.Get<ToolTipBubble>()!;
        Assert.Equal((ToolTip.POSITION.TopRight, 1), (bubble.Position, _town.World.Active<ToolTipBubble>().Count));
        Assert.Equal(["second"], Texts(bubble));
        // A click in the far corner closes the bubble before its time is up.
        _town.ClickPixel(Vector2.One);
        Assert.False(bubble.IsAlive);
    }

    [Fact]
    public void A_lock_without_a_requirement_leaves_a_mark_once()
    {
        var marks = _town.RecordCommands<Shared.Tutorial.ViewState.Mark>();
        for (var i = 0; i < 2; i++)
        {
            // Both objects have the same name, and together they may leave a single mark.
            var locked = _town.World.Create("Locked");
            locked.Add<RequirementLock>();
            _town.Run(seconds: 0.1);
            Assert.True(locked.ActiveSelf);
            // The lock has removed itself and left its object visible.
            Assert.Null(locked.Get<RequirementLock>());
        }
        Assert.Single(marks);
    }

    [Fact]
    public void A_switch_that_is_set_up_anew_tells_the_old_callback()
    {
        var heard = new List<string>();
        var button = _town.World.Loader.Create("Switch", Screen).Add<UISwitchButton>();
        button.Setup(isOn => heard.Add($"old {isOn}"), isOn: false);
        // Going from off to on, this Setup still reaches the old callback, with True. The new one
        // takes over afterwards and first hears of the switch back to off.
        button.Setup(isOn => heard.Add($"new {isOn}"), isOn: true);
        button.Switch();
        Assert.Equal(["old True", "new False"], heard);
    }

    [Fact]
    public void A_preview_only_shows_cats()
    {
        var preview = _town.World.Loader.Create("CatPreview", Screen).Get<UIRendererItemView>()!;
        preview.Setup(Config.Cats[0]);
        _town.ExpectsErrors = true;
        // A building is refused with an error, and the cat set before it must be gone as well.
        preview.Setup(Config.Buildings[0]);
        Assert.Equal($"Model '{Config.Buildings[0].Name}' is not valid model.", Assert.Single(_town.Errors).Message);
        Assert.Null(preview.GetPreviewModel());
    }

    private static List<string> Texts(Component view) => [.. view.Object.AllInChildren<Label>().Select(label => label.Text)];

    /// <summary>
    /// The widget file has to be named after the type and carry that component on its root, or Get
    /// finds nothing.
    /// </summary>
    private T Make<T>() where T : Component => _town.World.Loader.Create(typeof(T).Name, Screen).Get<T>()!;
}
