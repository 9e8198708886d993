/*
 * Plays hunts on the board through clicks, digs and key presses, and checks what the HUD and its
 * dialogs show. A test usually settles a town, starts a hunt and then either acts as the player
 * would or calls the board directly to reach a state quickly. Game time passes only when the test
 * lets it run, so short runs separate what shows at once from what shows after an animation.
 * Several tests compare areas on the canvas to prove that one element doesn't cover another. The
 * numbers given to Dig are tile indices.
 */
using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.ThHud;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using static ClientTests.TestTown;
using static Game.UI.TreasureHunting.ThHud.THSpiderSenseIndicator;

namespace ClientTests;

public sealed class HuntScreenTests
{
    [Fact]
    public void The_first_hunt_leads_from_the_portal_to_the_darkness()
    {
        using var town = new TestTown();
        town.CallLucky();
        town.CloseDialogs();
        town.ClickInTown(town.Area.Buildings.ThPortal.GetObject()!.Object);
        town.UntilShown<ThBriefingPopup>();
        Assert.Null(town.View.SelectedBuilding);
        town.Click("TeamButton");
        town.UntilShown<ThSelectTeamPopup>();
        town.Click("ChooseCatView_0");
        town.Click("ButtonGreen");
        town.UntilOnBoard();

        // The sense indicator starts at Reset and is read again after each dig: tile 6 gives
        // Nearby and tile 5 gives Close.
        var sense = town.Shown<ThHudPopup>()!.Object.InChildren<THSpiderSenseIndicator>()!;
        Assert.Equal(DistanceValue.Reset, sense.Distance);
        town.Dig(6);
        Assert.Equal(DistanceValue.Nearby, sense.Distance);
        town.Dig(5);
        Assert.Equal(DistanceValue.Close, sense.Distance);
        town.Dig(4);
        // The find is not counted at once. The goal still reads 0/2 right after the dig and
        // becomes 1/2 only while the game plays on.
        Assert.Equal(["0/2"], town.Texts("GoalView"));
        town.PlayUntil(() => town.Texts("GoalView") is ["1/2"]);
        town.Dig(0);
        town.UntilShown<ThGoalPopup>();
        Assert.Empty(town.Texts("GoalView"));
        // The coins read as 45, a slash and a number in a six-character colour. The pattern leaves
        // the colour and the number open, so only the 45 is fixed.
        Assert.Matches("45/<color=#......>[0-9]+</color>$", town.Texts("ThGoalPopup/CoinsItemView").Single());

        // In the dialog, going back continues the game. On the HUD it asks whether to leave.
        town.Press(Key.Escape);
        town.UntilGone<ThGoalPopup>();
        Assert.True(town.Board.IsGameStarted);
        town.Click("BackpackButton");
        town.Run(seconds: 0.5);
        Assert.Equal(["45"], town.Texts("ThHudPopup/Backpack"));
        Assert.Equal(3, town.Shown<ThHudPopup>()!.Object.AllInChildren<BackpackItemView>().Count);
        town.Click("BackpackButton");
        town.Click("LeaveButton");
        town.UntilShown<ThGoalPopup>();
        town.Press(Key.Escape);
        town.UntilGone<ThGoalPopup>();
        town.Press(Key.Escape);
        town.UntilShown<ThGoalPopup>();
        town.Click("FinishButton");
        town.UntilHome();

        // The queue is still paused on arrival and must be released within five seconds, or later
        // dialogs would stay shut.
        Assert.True(town.Game.UI.IsPopupQueuePaused);
        town.PlayUntil(() => !town.Game.UI.IsPopupQueuePaused, seconds: 5);
        Assert.True(town.Area.ExpansionManager.Current!.IsFinished);
        // Sorting the texts makes the check independent of the order in which the button's labels
        // are found.
        Assert.Equal(["2", Say("hud.hunt")], town.Texts("ArchThBTN").Order());
    }

    [Theory]
    [InlineData(7, true)]
    [InlineData(1000, false)]
    public void The_board_says_when_there_is_no_room_at_home(long room, bool isTold)
    {
        using var town = Settled(days: 3);
        var (inventory, coins) = (town.Area.Inventory, town.Area.Config.CoinItem);
        // Fills the storage until just the given room is left. With a limit of 1000, 200 coins in
        // stock and a room of 7, it adds 793, which makes 993.
        town.Do(new AdminAddItems(new ItemAmount(coins, inventory.GetLimit(coins) - town.Area.CurrentCoins.Amount - room)));
        var finishes = town.RecordCommands<TreasureHuntingManager.FinishGame>();
        town.StartHunt();
        town.Board.DebugFinishGame();
        town.UntilShown<ThGoalPopup>();
        // The storage is named in the dialog only when the room is short: with 7 places left it
        // must appear, with 1000 it must not.
        Assert.Equal(isTold, town.Texts("ThGoalPopup").Any(text => text.Contains(Say("CoinStorage.name"), StringComparison.Ordinal)));
        town.Click("FinishButton");
        town.UntilHome();

        // Only the coins that fit into the storages fly to the counter, so that it never has to count down.
        var finish = Assert.Single(finishes);
        // Resources holds what the hunt brought, Received what was credited. With 7 places left
        // and 45 coins found, 7 are received; with 1000 places, it is the full 45.
        Assert.Equal(Math.Min(room, finish.Resources.GetAmount(coins)), finish.Received.GetAmount(coins));
        town.UntilTownIsFree();
        var counter = town.Find("Counters/Coins")!.Object.InChildren<UICounter>()!;
        // While coins may still be in flight the counter can lag behind the inventory, but it must
        // not exceed it. A second later both must agree.
        Assert.InRange(counter.VisibleValue, 0, inventory.Items.GetAmount(coins));
        town.Run(seconds: 1);
        Assert.Equal(inventory.Items.GetAmount(coins), counter.VisibleValue);
    }

    [Fact]
    public void The_whiskers_are_shown_over_their_tile()
    {
        using var town = Settled(days: 3);
        town.StartHunt();
        var sense = town.Shown<ThHudPopup>()!.Object.InChildren<THSpiderSenseIndicator>()!;
        var (board, camera) = (town.Board, CameraManager.MainCamera!);
        var beside = board.TileMap.GroupSelectableTiles.First();
        // First a selectable tile is used, then the tile on which the group stands. In the second
        // case the indicator must be over the first cat.
        board.SetDistance(beside);
        AssertOver(beside.Transform.Position);
        board.SetDistance(board.TileMap.GetTile(board.Group.Index)!);
        AssertOver(board.Group.CatInfos[0].Transform.Position);

        void AssertOver(Vector3 place)
        {
            town.Run(seconds: 0.5);
            var pixel = town.World.Canvases.ToPixels(sense.Transform.Position);
            // Only the horizontal position is compared, within 20 pixels, so the height of the
            // indicator above its place is left open.
            Assert.Equal(camera.PointOnScreen(place).X, pixel.X, 20f);
        }
    }

    [Fact]
    public void The_whiskers_do_not_hide_a_chest()
    {
        using var town = Settled(days: 8);
        town.StartDungeon();
        var tile = town.Board.TileMap.Tiles.First(tile => tile.HasChest);
        town.Board.CleanTile(tile);
        town.Board.SetDistance(tile);
        town.Run(seconds: 2);
        var picture = (RectTransform)town.Shown<ThHudPopup>()!.Object.InChildren<OptionSelecter>()!.Transform;
        // Takes the centre of the picture from its own coordinates to the world and from there to
        // pixels, then asks what a pointer would hit at that spot.
        var pixel = town.World.Canvases.ToPixels(picture.ToWorld(new(picture.Rect.Center, 0)));
        Assert.NotEqual("Chest", town.World.Pointers.HitTest(pixel).Object?.Name);
    }

    [Fact]
    public void The_whiskers_are_hidden_when_a_skill_finds_the_last_target()
    {
        using var town = Settled(days: 3);
        town.StartHunt();
        var sense = town.Shown<ThHudPopup>()!.Object.InChildren<THSpiderSenseIndicator>()!;
        var board = town.Board;
        board.SetDistance(board.TileMap.GetTile(board.Group.Index)!);
        Assert.NotEqual(DistanceValue.Reset, sense.Distance);
        // ToList takes the targets down before the first tile is cleaned, so that cleaning can't
        // disturb the enumeration. The check follows without running the game, so the indicator
        // must reset at once.
        foreach (var tile in board.ThTargets.GetTargetsTiles().ToList()) board.CleanTile(tile);
        Assert.Equal(DistanceValue.Reset, sense.Distance);
    }

    [Fact]
    public void Messages_start_apart_and_the_last_one_stays_while_it_is_held()
    {
        using var town = Settled(days: 3);
        town.StartHunt();
        var tile = town.Board.TileMap.GetTile(town.Board.Group.Index)!;
        var (first, second) = ("th.feedback.emptytile", "th.feedback.goalnearby");
        // The flag is static and would outlast this test, so the finally block resets it even when
        // an assertion fails.
        FlyingInfoPanel.HoldLastTextMessage = true;
        try
        {
            town.Board.ShowMessage(tile, first);
            town.Board.ShowMessage(tile, second);
            // Both messages are requested at the same moment. After 0.25 seconds only the first is
            // there; after 0.35 the second has joined and is listed before it.
            town.Run(seconds: 0.25);
            Assert.Equal([Say(first)], town.Texts("Messages"));
            town.Run(seconds: 0.1);
            Assert.Equal([Say(second), Say(first)], town.Texts("Messages"));
            // Five seconds are enough for the first message to go, while the held one stays. Once
            // the flag is cleared, it must vanish within 0.1 seconds.
            town.Run(seconds: 5);
            Assert.Equal([Say(second)], town.Texts("ThHudPopup/TextItemHold(Clone)"));
            Assert.Single(town.Texts("Messages"));
        }
        finally { FlyingInfoPanel.HoldLastTextMessage = false; }
        town.Run(seconds: 0.1);
        Assert.Empty(town.Texts("Messages"));
    }

    [Fact]
    public void A_preview_follows_its_tile_and_an_amount_rises_and_goes()
    {
        using var town = Settled(days: 3);
        town.StartHunt();
        var entry = town.Board.Backpack.ItemInfos[0];
        var tile = town.Board.TileMap.GetTile(entry.Index)!;
        var panel = town.Shown<ThHudPopup>()!.Object.InChildren<FlyingInfoPanel>()!;
        // The preview is added twice for the same tile, yet its amount may appear only once. The
        // 12 is a separate text beside it.
        town.Board.AddPreview(tile);
        town.Board.AddPreview(tile);
        panel.AddInfo(tile.Transform, entry.Item.Icon.Load()!, 12);
        town.Run(seconds: 1);
        Assert.Equal([$"{entry.InitialAmount}", " +12"], town.Texts("Pinned"));

        town.Board.Backpack.TryIncreaseAmount(tile, 100, item: null);
        town.Run(seconds: 1.1);
        // An increase of 100 percent doubles the preview: an initial 5 would read 10. By now the "
        // +12" has risen and gone.
        Assert.Equal([$"{2 * entry.InitialAmount}"], town.Texts("Pinned"));

        town.Board.CleanTile(tile);
        town.Run(seconds: 0.1);
        Assert.Empty(town.Texts("Pinned"));
    }

    /// <summary>
    /// The heights are shares of the ability's own area, so the click lands close to its lower or
    /// its upper edge.
    /// </summary>
    [Theory, InlineData(0.05f), InlineData(0.95f)]
    public void The_hint_of_an_ability_hides_no_number_of_another(float height)
    {
        using var town = Settled(days: 30);
        town.StartHunt();
        var views = town.Shown<ThHudPopup>()!.Object.AllInChildren<ThAbilityView>();
        foreach (var view in views)
        {
            var area = view.Object.AreaOnCanvas();
            // Lerp picks the height between the edges: for an area from 100 to 200, a share of
            // 0.05 gives 105 and 0.95 gives 195.
            var point = new Vector3(area.Center.X, float.Lerp(area.Min.Y, area.Max.Y, height), 0);
            town.ClickPixel(town.World.Canvases.ToPixels(point));
            town.Run(seconds: 0.5);
            Assert.True(view.Toggle.IsOn);
            var hint = town.Find("TooltipPanel/Tooltip(Clone)")!.Object.AreaOnCanvas();
            // The labels of the clicked ability are included, so its hint may not cover its own
            // number either.
            var numbers = views.SelectMany(other => other.Object.AllInChildren<Label>());
            Assert.All(numbers, number => Assert.False(hint.Overlaps(number.Object.AreaOnCanvas())));
        }
    }

    [Fact]
    public void The_price_and_the_progress_of_a_dig_hide_no_counter()
    {
        using var town = Settled(days: 30);
        town.StartHunt();
        var (tag, goals) = (town.Shown<RequiredEnergyPopup>()!, town.Find("ThHudPopup/Goals")!.Object);
        var tile = town.Board.TileMap.GroupSelectableTiles.MinBy(tile => tile.RequiredEnergy)!;
        var eye = CameraManager.MainCamera!;
        // The player drags the board until the tile lies at the upper edge.
        for (var step = 0; step < 100 && eye.PointOnCanvas(tile.Transform.Position).Y < goals.AreaOnCanvas().Min.Y - 20; step++)
            eye.Transform.Position -= eye.Transform.Up * 0.5f;
        town.Board.SelectTile(tile);
        AssertClear(town.Find("RequiredEnergyPopup/TotalEnergyButton")!.Object);
        town.Click("RequiredEnergyPopup/TotalEnergyButton");
        // The slider exists only once the dig is under way, so it must be looked up after the
        // click, not together with the price button.
        town.PlayUntil(() => tag.Object.InChildren<Slider>() is not null);
        AssertClear(tag.Object.InChildren<Slider>()!.Object);

        void AssertClear(SceneObject part)
        {
            // The run lets the part settle into its place before the areas are compared. The
            // message prints both areas to show how far they overlap.
            town.Run(seconds: 0.3);
            Assert.False(part.AreaOnCanvas().Overlaps(goals.AreaOnCanvas()), $"{part.AreaOnCanvas()} {goals.AreaOnCanvas()}");
        }
    }

    /// <summary>
    /// Escape puts away one thing at a time: first the chosen ability, then the price of the
    /// selected tile, then the open backpack. Only a press with nothing left to put away opens the
    /// dialog about leaving.
    /// </summary>
    [Fact]
    public void Escape_puts_away_what_waits_before_it_asks_to_leave()
    {
        using var town = Settled(days: 30);
        town.StartHunt();
        var hud = town.Shown<ThHudPopup>()!.Object;
        town.Click("BackpackButton");
        town.Click(hud.InChildren<ThAbilityView>()!.Rect);
        town.Run(seconds: 0.5);
        Assert.True(town.Board.Abilities.IsAbilitySelected);

        town.Press(Key.Escape);
        Assert.False(town.Board.Abilities.IsAbilitySelected);
        town.ClickTile(town.Board.TileMap.GroupSelectableTiles.First().Index);
        Assert.NotNull(town.Find("RequiredEnergyPopup/TotalEnergyButton"));
        town.Press(Key.Escape);
        Assert.Null(town.Find("RequiredEnergyPopup/TotalEnergyButton"));
        town.Press(Key.Escape);
        // The backpack closes over some time, so its entries are awaited for up to a second. No
        // dialog may have opened in the meantime.
        town.PlayUntil(() => hud.InChildren<BackpackItemView>() is null, seconds: 1);
        Assert.Null(town.BoardDialog);

        town.Press(Key.Escape);
        town.UntilShown<ThDiscardPopup>();
    }

    [Fact]
    public void An_ability_is_chosen_dropped_and_used_up_by_its_toggle()
    {
        using var town = Settled(days: 30);
        // The cat is chosen by name, so that the first ability view belongs to a known team.
        // Single fails if no cat or more than one has that name.
        town.StartHunt(town.Area.Cats.Single(cat => cat.Data.Name == "CatLucky"));
        var view = town.Shown<ThHudPopup>()!.Object.AllInChildren<ThAbilityView>()[0];
        var abilities = town.Board.Abilities;

        Toggle();
        Assert.True(abilities.IsAbilitySelected);
        // The tooltip lets clicks through to the tiles behind it.
        Assert.Null(town.ClickablePoint(town.Find("TooltipPanel/Tooltip(Clone)")!));
        Toggle();
        Assert.False(abilities.IsAbilitySelected);

        // Attempts is read once before the first use, and the loop counts down from there. With 3
        // attempts the view must show 3, 2 and 1, and after the last use it is switched off.
        for (var uses = view.Ability.Attempts; uses > 0; uses--)
        {
            Assert.Equal([$"{uses}"], town.Texts(view.Object.Name));
            Toggle();
            // Tiles with an obstacle or a target are passed over, so that a find can't interrupt
            // the remaining uses with a dialog.
            town.ClickTile(town.Board.TileMap.GroupSelectableTiles.First(tile => !tile.HasObstacle && !tile.HasTarget).Index);
            town.Run(seconds: 2.5);
            Assert.False(view.Toggle.IsOn);
        }
        Assert.False(view.Object.ActiveSelf);

        void Toggle()
        {
            town.Click((RectTransform)view.Transform);
            // Lets the toggle and its tooltip react before the caller checks them or clicks on a
            // tile.
            town.Run(seconds: 0.4);
        }
    }

    [Fact]
    public void A_team_without_energy_can_buy_some_or_leave()
    {
        using var town = Settled(days: 10);
        town.StartHunt();
        var energy = town.Board.Energy;
        var tile = town.Board.TileMap.GroupSelectableTiles.First().Index;
        // Spends the whole store, so that the next dig can't be paid and brings up the offer of
        // energy.
        energy.ToSpend(energy.Energy);

        town.Dig(tile);
        town.UntilShown<ThEnergyPopup>();
        town.Press(Key.Escape);
        town.UntilShown<ThDiscardPopup>();
        town.Click("StayButton");
        town.UntilGone<ThDiscardPopup>();

        var glints = town.Area.CurrentPremium;
        // Adding the negative amount empties the account: 120 becomes 0. Accepting the offer then
        // leads to the shop, and closing the shop must leave the energy at 0.
        town.Do(new AdminAddItems(glints.Select(-glints.Amount)));
        OfferAndAccept();
        town.UntilShown<BuyPremiumPopup>();
        town.Press(Key.Escape);
        town.UntilGone<BuyPremiumPopup>();
        Assert.Equal(0, energy.Energy);

        town.Do(new AdminAddItems(glints.Select(500)));
        // Recording starts after the attempt without money, so Single proves that the second
        // acceptance bought exactly once.
        var purchases = town.RecordCommands<TreasureHuntingManager.PurchaseEnergy>();
        OfferAndAccept();
        town.Run(seconds: 1.5);
        // The store was empty, so the purchase has to cover the full maximum.
        Assert.Equal(energy.MaxEnergy, purchases.Single().PurchasedEnergy);
        Assert.Contains($"{energy.MaxEnergy}", town.Texts("ThHudPopup/Energy"));

        void OfferAndAccept()
        {
            town.Click("TotalEnergyButton");
            town.UntilShown<ThEnergyPopup>();
            town.Click("ThEnergyPopup/RestoreButton");
        }
    }

    [Fact]
    public void The_dialog_of_a_win_waits_for_an_offer_of_energy_and_stays_away_after_a_double_click()
    {
        using var town = new TestTown();
        town.CallLucky();
        town.Do(new AdminAddItems(town.Area.CurrentPremium.Select(500)));
        // The places in the drawing match the tile indices: the T is tile 2, which is dug first,
        // and tile 0 is the one that can't be paid for.
        new DrawnBoard("#ST").Start(town);
        town.Dig(2);
        town.Board.Energy.ToSpend(town.Board.Energy.Energy);
        town.Dig(0);
        town.UntilShown<ThEnergyPopup>();
        // The win is already found, but its dialog must hold back for as long as the offer is
        // open. Three seconds show that it isn't merely late.
        town.Run(seconds: 3);
        Assert.Null(town.Shown<ThGoalPopup>());
        town.Click("ThEnergyPopup/RestoreButton");
        town.UntilShown<ThGoalPopup>();

        // The second click hits the overlay behind the dialog, which is still fading out.
        var button = town.ClickablePoint(town.Find("ThGoalPopup/StayButton")!)!.Value;
        town.ClickPixel(button);
        town.PlayUntil(() => town.BoardDialog is null);
        town.ClickPixel(button);
        town.Run(seconds: 1);
        Assert.Null(town.BoardDialog);
    }

    [Fact]
    public void When_the_team_finds_more_while_the_player_is_asked_whether_to_leave_the_question_changes()
    {
        using var town = new TestTown();
        town.CallLucky();
        new DrawnBoard("ST#").Start(town);
        town.Click("LeaveButton");
        town.UntilShown<ThDiscardPopup>();
        // Cleaning tile 1 reaches the goal, so the discard dialog gives way to the goal dialog.
        // Cleaning tile 2 as well turns that into the win dialog. The player clicks nothing in
        // between.
        town.Board.CleanTile(town.Board.TileMap.GetTile(1)!);
        town.UntilGone<ThDiscardPopup>();
        town.UntilShown<ThGoalPopup>();
        town.Board.CleanTile(town.Board.TileMap.GetTile(2)!);
        town.UntilGone<ThGoalPopup>();
        town.UntilShown<ThWinPopup>();
    }
}
