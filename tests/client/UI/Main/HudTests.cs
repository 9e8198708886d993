/*
 * Plays with the HUD of a running town: its counters, flying rewards, level rise, buttons, input
 * block and tooltips. What the player owns changes at once by command, while the counters follow
 * as the icons land, and many tests compare these two. Others check the order in which popups take
 * their turn in the queue, and what a click or Escape does while something else is moving. The
 * waits are part of the tests, since they place each check before, during or after an animation.
 */
using System.Numerics;
using Game.Gameboard;
using Game.UI.CatsUi;
using Game.UI.Common;
using Game.UI.Main;
using Game.UI.Shop;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.GameArea.WorldMap;

namespace ClientTests;

public sealed class HudTests : IDisposable
{
    private readonly TestTown _town = new();

    /// <summary>
    /// Each test case gets its own instance and so its own town, which has run for two seconds
    /// before the test begins.
    /// </summary>
    public HudTests() => _town.Run(seconds: 2);

    public void Dispose() => _town.Dispose();

    private HudPanel Hud => _town.Shown<HudPanel>()!;
    /// <summary>
    /// Zero is the place where the counters rest when shown, so counters that are still sliding
    /// count as out of sight.
    /// </summary>
    private bool AreCountersInSight => _town.Find("TopHud")!.AnchoredPosition.Y == 0;
    private int Tooltips => Hud.Object.AllInChildren<Tooltip>().Count;

    private UICounter Counter(string name) => _town.Find($"HudPanel/Counters/{name}")!.Object.Get<UICounter>()!;

    /// <summary>
    /// The items belong to the town as soon as the command has run. They are returned so that the
    /// caller can also let them fly, which changes what is shown and not what is owned.
    /// </summary>
    private ItemArray Give(params ItemAmount[] items)
    {
        _town.Do(new AdminAddItems(items));
        return new(items);
    }

    [Fact]
    public void A_counter_shows_the_old_value_plus_what_has_landed()
    {
        // The amount is read before Give adds to it, so it is the value the counter must start
        // from.
        var (counter, before) = (Counter("Coins"), _town.Area.CurrentCoins.Amount);
        var delivery = HudPanel.AddFlyingItems(Give(_town.Area.CurrentCoins.Select(200)), sender: null);
        var seen = new List<long>();
        // The check runs at each poll, not just at the end. With five icons still in the air, the
        // counter must show the old value plus 150.
        _town.Until(() =>
        {
            // Twenty icons of ten coins each.
            Assert.Equal(before + 200 - 10 * Hud.Object.AllInChildren<FlyingItem>().Count, counter.VisibleValue);
            seen.Add(counter.VisibleValue);
            return delivery.AllDelivered.IsCompleted;
        });
        _town.Run(0.1);
        Assert.Equal(before, seen[0]);
        // More than three different values show that the counter rose in steps and didn't jump to
        // the end.
        Assert.True(seen.Distinct().Count() > 3);
        Assert.Equal($"{before + 200}", counter.Label!.Text);
    }

    [Fact]
    public void A_counter_runs_to_a_value_beyond_32_bits()
    {
        // Three billion is more than a 32-bit int can hold (2,147,483,647). No icons fly here, so
        // the counter runs up by itself: it is on its way after 0.1 s and has arrived after 0.6 s.
        Give(_town.Area.CurrentPearls.Select(3_000_000_000));
        _town.Run(0.1);
        Assert.InRange(Counter("Pearls").VisibleValue, 1, 2_999_999_999);
        _town.Run(0.5);
        Assert.Equal("3KKK", Counter("Pearls").Label!.Text);
    }

    [Fact]
    public void Hidden_counters_come_for_deliveries_and_stay_until_the_last_has_landed()
    {
        Hud.SetCountersVisibility(false);
        _town.Run(0.6);
        Assert.False(AreCountersInSight);
        var first = HudPanel.AddFlyingItems(Give(_town.Area.CurrentCoins.Select(50)), sender: null);
        _town.Run(0.8);
        // The second delivery sets out 0.8 s after the first, so it is still under way when the
        // first ends. The counters must not leave at that moment.
        var second = HudPanel.AddFlyingItems(Give(_town.Area.CurrentCoins.Select(50)), sender: null);
        _town.Until(() => first.AllDelivered.IsCompleted);
        _town.Run(0.2);
        Assert.True(AreCountersInSight);
        _town.Until(() => second.AllDelivered.IsCompleted);
        _town.Run(0.6);
        Assert.False(AreCountersInSight);
    }

    [Fact]
    public void A_gift_is_picked_up_by_its_bubble_and_its_tokens_open_their_popup()
    {
        var gifts = _town.Area.Area.AreaRewards.Count;
        _town.Click("BubblePopup_UIBubbleIconAttention");
        _town.UntilShown<Game.UI.CatsUi.TokenPopup>();
        Assert.Equal(gifts - 1, _town.Area.Area.AreaRewards.Count);
        // Each gift that is left keeps its own bubble, so the number of bubbles falls together
        // with the number of gifts.
        Assert.Equal(gifts - 1, _town.World.Active<Game.UI.Bubbles.BubblePopup>().Count);
    }

    [Fact]
    public void A_gift_that_comes_as_another_goes_is_shown()
    {
        var (area, gift) = (_town.Area.Area, _town.Area.Area.AreaRewards[0]);
        _town.Do(new AreaReward.Collect(gift.Id));
        // One gift goes and another comes before a frame has run, so their number is the same as
        // before. A view that compared only the number would go on showing the old gift.
        area.EmitReward(new Vector3(3, 0, 4), new(_town.Area.CurrentCoins.Select(5)));
        _town.Run(0.1);
        Assert.Equal(area.AreaRewards.Select(reward => (Vector3)reward.Position),
            _town.View.Object.AllInChildren<AreaRewardObject>().Select(view => view.Transform.Position));
    }

    [Fact]
    public void The_level_rises_when_the_experience_has_landed_and_its_reward_flies_once()
    {
        var (coins, before) = (Counter("Coins"), _town.Area.CurrentCoins.Amount);
        var next = _town.Area.NextLevelData!;
        // The experience given is the whole sum that the next level asks for, so it suffices
        // whatever the town had before.
        HudPanel.AddFlyingItems(Give(_town.Area.CurrentExperience.Select(next.CumulativeExperience)), sender: null);
        _town.Run(0.4);
        // The experience is owned already, but its icons are still flying, so the level must not
        // have risen yet.
        Assert.NotSame(next, _town.Area.CurrentLevelData);
        _town.UntilShown<LevelUpPopup>();
        Assert.Same(next, _town.Area.CurrentLevelData);
        Assert.Equal([$"{next.Level}"], _town.Texts("HudPanel/LevelCounter/Level"));
        Assert.Contains(_town.Playing(), clip => clip?.Name == "sounds/LevelUpPopup");

        // The reward belongs to the town by now, while the counter holds the old value until the
        // player claims it.
        Assert.True(_town.Area.CurrentCoins.Amount > before);
        _town.Run(1);
        Assert.Equal(before, coins.VisibleValue);
        // The pixel is kept for a second click, because the button may no longer be clickable
        // after the first.
        var claim = _town.ClickablePoint(_town.Find("LevelUpPopup/ClaimButton")!)!.Value;
        _town.ClickPixel(claim);
        // The counter flashes when the coins land, and not when they set off.
        Assert.Equal(0, coins.Object.AllInChildren<Image>().Single(image => Path.GetFileName(image.Sprite?.Name) == "Glow").Color.A);
        var flying = Hud.Object.AllInChildren<FlyingItem>().Count;
        _town.ClickPixel(claim);
        // Some icons must be in the air, or the comparison below would also hold for zero and
        // zero. An equal number after the second click shows that the reward was sent once.
        Assert.True(flying > 0);
        Assert.Equal(flying, Hud.Object.AllInChildren<FlyingItem>().Count);
        Assert.Equal(before, coins.VisibleValue);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_counters_show_what_there_is_to_spend_while_a_new_level_waits_behind_a_screen(bool isLevelFirst)
    {
        var (coins, before) = (Counter("Coins"), _town.Area.CurrentCoins.Amount);
        if (isLevelFirst)
        {
            // Pause the popup queue, as the game does after a hunt until the team is home.
            _town.Game.UI.IsPopupQueuePaused = true;
            RaiseLevel();
            // The popup of the new level can't open while the queue is paused, so the counter
            // holds back the reward.
            Assert.Equal(before, coins.VisibleValue);
            _ = CatopediaPopup.TryOpen(force: true);
            _town.Game.UI.IsPopupQueuePaused = false;
            _town.UntilShown<CatopediaPopup>();
        }
        else
        {
            // Here the catopedia is open before the level rises, so the popup of the level has to
            // wait behind it.
            _ = CatopediaPopup.TryOpen(force: false);
            _town.UntilShown<CatopediaPopup>();
            RaiseLevel();
        }
        _town.Run(seconds: 2);
        var owned = _town.Area.CurrentCoins.Amount;
        // With another screen in front, the counter must show the full amount, the unclaimed
        // reward included, since all of it can be spent.
        Assert.Equal(owned, coins.VisibleValue);

        _town.Press(Key.Escape);
        _town.UntilShown<LevelUpPopup>();
        // When the level's popup comes up, the counter steps back below what is owned, so that the
        // claimed coins can fly in and make up the difference.
        Assert.True(coins.VisibleValue < owned);
        _town.Click("LevelUpPopup/ClaimButton");
        _town.PlayUntil(() => coins.VisibleValue == owned, seconds: 5);

        void RaiseLevel()
        {
            Give(_town.Area.CurrentExperience.Select(_town.Area.NextLevelData!.CumulativeExperience));
            // The town raises the level by itself. Once CanLevelUp is false, no rise is pending.
            _town.Until(() => !_town.Area.CanLevelUp());
            _town.Run(seconds: 1);
        }
    }

    [Fact]
    public void Several_levels_at_once_end_in_the_popup_of_the_last()
    {
        // The list counts from zero, so entry 4 belongs to level 5, the number expected in the
        // popup.
        Give(_town.Area.CurrentExperience.Select(_town.Area.Config.LevelUps[4].CumulativeExperience));
        _town.Until(() => !_town.Area.CanLevelUp());
        _town.UntilShown<LevelUpPopup>();
        // The first Escape leaves the popup open, and the second closes it. Nothing follows it, so
        // the levels passed on the way get no popup of their own.
        _town.Press(Key.Escape);
        _town.Run(1);
        Assert.Equal(["5"], _town.Texts("LevelUpPopup/Level"));
        _town.Press(Key.Escape);
        _town.Run(1);
        Assert.Null(_town.Shown<LevelUpPopup>());
    }

    [Fact]
    public void Escape_closes_a_screen_and_then_offers_to_quit()
    {
        _town.Click("ArchShopBTN");
        _town.UntilShown<ShopPopup>();
        _town.Press(Key.Escape);
        _town.Run(1);
        Assert.False(_town.Game.UI.AnyPopupOpen());
        _town.Press(Key.Escape);
        _town.UntilShown<ExitPopup>();
        // Escape on the exit dialog closes it again. Quitting takes a click on its button.
        _town.Press(Key.Escape);
        _town.Run(1);
        Assert.False(_town.Game.UI.AnyPopupOpen());

        _town.Press(Key.Escape);
        _town.UntilShown<ExitPopup>();
        Assert.False(_town.World.Application.IsQuitting);
        _town.Click("QuitButton");
        _town.Until(() => _town.World.Application.IsQuitting);
    }

    [Theory, InlineData("ArchShopBTN"), InlineData("Counters/Premium/Plus")]
    public void The_hud_opens_the_shop_while_a_building_is_selected(string button)
    {
        _town.ClickBuilding(_town.BuildingNamed("CoinStorage"));
        _town.UntilShown<Game.UI.Buildings.BuildingActionButtonsPopup>();
        _town.Click(button);
        _town.Run(1);
        Assert.True(ShopPopup.IsOpen);
    }

    [Fact]
    public void A_feature_button_works_again_after_its_screen_was_replaced_in_the_queue()
    {
        _town.World.Report = _ => { };
        _town.ExpectsErrors = true;
        // With the queue paused, the shop is asked for but can't open, and its button stays
        // disabled meanwhile.
        _town.Game.UI.IsPopupQueuePaused = true;
        _town.Click("ArchShopBTN");
        var button = _town.Find("ArchShopBTN")!.Object.Get<Selectable>()!;
        Assert.False(button.Interactable);
        // The forced dialog pushes the waiting shop out of the queue. The button must be released
        // then too, although its screen was never shown.
        _ = ExitPopup.TryOpen(force: true);
        _town.Run(0.1);
        Assert.True(button.Interactable);
    }

    [Fact]
    public void A_click_while_the_camera_moves_to_the_portal_doesnt_replace_the_briefing()
    {
        // The point is looked up before the first click, because ClickablePoint gives null while
        // the input is blocked. The second click then lands on the shop button as the camera
        // moves.
        var pixel = _town.ClickablePoint(_town.Find("ArchShopBTN")!)!.Value;
        _town.Click("ArchThBTN");
        _town.ClickPixel(pixel);
        _town.UntilShown<Game.UI.TreasureHunting.ThBriefingPopup>();
        Assert.False(HudPanel.IsInputBlocked);
        _town.Press(Key.Escape);
        _town.Run(1);
        Assert.False(_town.Game.UI.AnyPopupOpen());
    }

    [Fact]
    public void Buttons_come_back_after_a_delay_and_a_hidden_hud_remembers_what_was_asked()
    {
        // Hiding and showing follow each other with no frame between. The buttons must still be
        // hidden after 0.1 s and be back after 0.3 s.
        Hud.SetButtonsVisibility(false);
        Hud.SetButtonsVisibility(true);
        _town.Run(0.1);
        Assert.True(Hud.IsButtonsHidden);
        _town.Run(0.2);
        Assert.False(Hud.IsButtonsHidden);

        // While the whole HUD is hidden, the two requests change nothing in sight. They are kept
        // and take effect when it is shown again: counters in, buttons away.
        Hud.SetVisibility(false);
        Hud.SetButtonsVisibility(false);
        Hud.SetCountersVisibility(true);
        _town.Run(0.6);
        Assert.False(AreCountersInSight);
        Hud.SetVisibility(true);
        _town.Run(0.6);
        Assert.Equal((true, true), (AreCountersInSight, Hud.IsButtonsHidden));
    }

    [Fact]
    public void A_fade_holds_the_input_block_until_it_has_faded_out()
    {
        var fadeIn = HudPanel.FadeIn();
        // The fade holds its own block, so lifting the block here must not let clicks through.
        HudPanel.BlockInput(false);
        _town.Run(0.1);
        Assert.True(_town.Game.Cameras.Input.IsBlocked);
        Assert.Null(_town.ClickablePoint(_town.Find("ArchShopBTN")!));

        var fadeOut = HudPanel.FadeOut();
        // The fade out completes the task of the unfinished fade in, so code that awaits it
        // doesn't hang.
        Assert.True(fadeIn.IsCompleted);
        Assert.True(HudPanel.IsInputBlocked);
        _town.Until(() => fadeOut.IsCompleted);
        Assert.False(HudPanel.IsInputBlocked);
    }

    [Fact]
    public void A_tooltip_goes_with_the_next_press_beside_it_and_none_is_left_behind()
    {
        var content = new TooltipContent().AddMessage(TextParams.Format("Fish.about"))
            .SetGrid([new ResourceView.Content(_town.Area.CurrentCoins)]);
        // This point lies beside the tooltips, so a press here counts as one outside them.
        var sky = _town.World.Screen.Size * new Vector2(0.8f, 0.6f);
        _town.ClickPixel(sky);
        for (var i = 0; i < 3; i++)
        {
            HudPanel.ShowTooltip(content);
            _town.Run(0.5);
        }
        // Three were shown and two remain, so the oldest doesn't stay. From here each press beside
        // them takes one away, from 2 to 1 to 0, while a press on a tooltip leaves the count at 1.
        Assert.Equal(2, Tooltips);
        var message = Hud.Object.InChildren<TooltipSimpleMessage>()!;
        message.SetWidth(200);
        message.SetHeight(90);
        // The new size reaches the rectangle through the layout, so the town has to run before it
        // is read.
        _town.Run(0.1);
        Assert.Equal(new(200, 90), message.Rect.Size);
        _town.ClickPixel(sky);
        _town.Run(0.5);
        Assert.Equal(1, Tooltips);
        _town.Click("TooltipPanel/Tooltip(Clone)");
        _town.Run(0.5);
        Assert.Equal(1, Tooltips);
        _town.ClickPixel(sky);
        _town.Run(0.5);
        Assert.Equal(0, Tooltips);

        HudPanel.ShowTooltip(content);
        _town.Run(0.5);
        _town.Press(Key.Escape);
        _town.Run(0.5);
        Assert.Equal(0, Tooltips);
    }

    [Fact]
    public void The_debug_panel_shows_the_frame_rate()
    {
        HudPanel.SetDebugVisible(true);
        _town.Run(0.6);
        // The two texts belong together: 1000 ms / 60 frames is 16.7 ms for each frame.
        Assert.Equal(["60.0fps", "16.7ms"], _town.Texts("DebugPanel").Take(2));
    }
}
