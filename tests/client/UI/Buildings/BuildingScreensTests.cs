/*
 * Plays through the screens of buildings with simulated clicks and keys and checks the result in
 * the game's state, the inventory and the shown texts. Each test makes its own town, fresh or
 * settled for twelve days, and sets levels and amounts directly to reach its starting point.
 * Choose is the usual way in: it clicks a building, waits for its buttons and presses one. Popups
 * need simulated time to open and close, so a test has to wait for one before it clicks inside,
 * and lets time pass after closing it before it goes on.
 */
using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Buildings;
using Game.UI.CatsUi;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>The player upgrades, collects and unlocks with the mouse.</summary>
public sealed class BuildingScreensTests
{
    [Fact]
    public void Each_look_of_a_building_has_a_picture_of_its_own()
    {
        using var town = new TestTown();
        // Follows the chain of states from the initial one and looks only at steps above level 0
        // that change the model. The expected path is the icon's path with the next level
        // appended, so a new look at level 3 needs a picture that ends in 3.
        foreach (var item in town.Area.Config.Buildings)
            for (var step = item.InitialState; step.Next is { } next; step = next)
                if (step.Level > 0 && next.ModelName != step.ModelName)
                    Assert.Equal($"{item.Icon.Path}{next.Level}", item.GetPicture(next.Level).Path);
    }

    [Fact]
    public void Paper_moons_fly_into_the_darkness_which_lifts_and_frees_a_ruin_to_restore()
    {
        using var town = new TestTown();
        var (hall, land) = (town.Area.Buildings.TownHall!, town.Area.ExpansionManager.Current!);
        var darkness = land.GetDarknessObject()!;
        // As long as the darkness stands, a click on the town hall brings a flying text instead of
        // a selection.
        town.ClickBuilding(hall);
        town.UntilShown<FlyingTextPopup>();
        Assert.Null(town.View.SelectedBuilding);

        town.LookAt(darkness.Object.GetInteractableTransform(out _).Position);
        var popup = $"ExpansionPopup{land.Id}";
        Assert.Equal(["0/2"], town.Texts(popup));
        // The first text has to be gone, or the wait after the next click would be satisfied by
        // it.
        town.Until(() => town.Shown<FlyingTextPopup>() is null);
        town.Click($"{popup}/TargetCounter/Counter(Clone)");
        town.UntilShown<FlyingTextPopup>();
        Assert.Contains(town.Texts(), text => text.StartsWith("Curtain Green: still under the Dark.", StringComparison.Ordinal));
        // The land counts both items at once, while their flight is only starting. The unlock
        // button must wait for the flight, which is why it is still absent after 0.2 seconds.
        land.ConsumeItems(2);
        var flight = darkness.AddTargetItems(2, town.BuildingNamed("ThPortal").GetObject()!.Transform);
        town.Run(seconds: 0.2);
        Assert.Null(town.Find($"{popup}/UnlockButton"));
        town.PlayUntil(() => flight.IsCompleted && town.Find($"{popup}/UnlockButton") is not null);
        Assert.NotNull(town.Find($"{popup}/TargetCounter"));
        town.Click($"{popup}/UnlockButton");
        // The land is unlocked in the same moment as the click, but input stays blocked while the
        // darkness lifts. The test has to play on until both are over before it clicks again.
        Assert.True(land.IsUnlocked && HudPanel.IsInputBlocked);
        town.PlayUntil(() => !darkness.IsAlive && !HudPanel.IsInputBlocked);
        Assert.Equal(["0/4"], town.Texts($"ExpansionPopup{land.Next!.Id}"));

        town.SetOwned(town.Area.Config.CoinItem, 200);
        var upgrades = town.RecordCommands<BuildingState.Upgrade>();
        town.ClickBuilding(hall);
        town.UntilShown<BuildingActionButtonsPopup>();
        town.Run(seconds: 0.1);
        // The counter still exists while the buttons of a building are shown, so its opacity is
        // checked and not its absence.
        Assert.Equal(0, town.Find($"ExpansionPopup{land.Next!.Id}/TargetCounter")!.Object.Get<CanvasGroup>()!.Alpha);
        town.Click("BuildingActionButtonsPopup_Instance/UpgradeButton");
        town.UntilShown<BuildingUpgradePopup>();
        Assert.Contains("Mend: Town Hall", town.Texts("BuildingUpgradePopup"));
        // The point is computed once so that the second click lands on the same pixel, whatever
        // the first has done to the popup. Two quick clicks may give only one upgrade command.
        var button = town.ClickablePoint(town.Find("BuildingUpgradePopup/UpgradeButton")!)!.Value;
        town.ClickPixel(button);
        town.ClickPixel(button);
        town.PlayUntil(() => town.Shown<BuildingUpgradePopup>() is null);
        Assert.Single(upgrades);

        // The progress bar over the building is the second way into the upgrade popup, which now
        // offers to finish the work for free.
        town.LookAt(hall.GetObject()!.Transform.Position);
        town.Click("TownHallIndicator/UpgradeProgress/Slider/Background");
        town.UntilShown<BuildingUpgradePopup>();
        Assert.Contains("Free", town.Texts("BuildingUpgradePopup/FinishBTN"));
        town.Click("BuildingUpgradePopup/FinishBTN");
        Assert.True(hall.State is { Level: 1, IsWorking: true });
    }

    [Fact]
    public void An_upgrade_that_needs_a_town_level_is_offered_as_soon_as_the_level_comes()
    {
        using var town = new TestTown();
        var hall = town.Area.Buildings.TownHall!;
        TestTown.SetBuildingState(hall, level: 1);
        _ = BuildingUpgradePopup.TryOpen(hall);
        town.UntilShown<BuildingUpgradePopup>();
        Assert.Null(town.Find("BuildingUpgradePopup/UpgradeButton"));
        // The popup stays open while the experience comes in, so the button has to appear without
        // reopening it. The 111 points lead to level 4.
        town.SetOwned(town.Area.Config.ExperienceItem, 111);
        town.Until(() => town.Area.CurrentLevelData.Level == 4);
        town.Run(seconds: 0.1);
        Assert.NotNull(town.Find("BuildingUpgradePopup/UpgradeButton"));
    }

    [Fact]
    public void A_construction_is_finished_for_premium_or_by_its_check_mark()
    {
        const string ready = "Ready! Only the ribbon is left.";
        using var town = TestTown.Settled(days: 12);
        var (tent, premium) = (town.Area.Buildings.HealingTent!, town.Area.Config.PremiumItem);
        TestTown.SetBuildingState(tent, 1, BuildingState.State.UnderConstruction | BuildingState.State.UnderUpgrade);
        // Without premium the button must lead to the popup about missing resources and leave the
        // construction running.
        town.SetOwned(premium, 0);
        Choose(town, tent, "FinishButton");
        town.UntilShown<NotEnoughResourcesPopup>();
        town.Press(Key.Escape);
        town.Run(seconds: 0.5);
        Assert.True(tent.State.IsUnderConstruction);

        town.SetOwned(premium, 500);
        // Read before the click, because finishing ends the timer that the price is computed from.
        // Exactly this amount must be missing from the 500 afterwards.
        var price = new TimerSpeedUp(tent.State.Timer).GetCostAmount();
        Choose(town, tent, "FinishButton");
        Assert.Equal((2, 500 - price), (tent.State.Level, town.Area.Inventory.Items.GetAmount(premium)));

        TestTown.SetBuildingState(tent, 2, BuildingState.State.UnderConstruction | BuildingState.State.UnderUpgrade);
        _ = BuildingUpgradePopup.TryOpen(tent);
        town.UntilShown<BuildingUpgradePopup>();
        Assert.DoesNotContain(ready, town.Texts("BuildingUpgradePopup"));
        // Ends the timer while the popup is open, so the ready text has to replace the old content
        // by itself.
        tent.State.Timer.Complete(triggerCallback: true);
        town.Run(seconds: 0.5);
        Assert.Contains(ready, town.Texts("BuildingUpgradePopup"));
        town.Press(Key.Escape);
        town.Run(seconds: 0.5);
        // The check mark completes the level without any payment, from 2 to 3.
        town.Click("HealingTentIndicator/UpgradeProgress/Complete");
        Assert.Equal(3, tent.State.Level);
    }

    [Fact]
    public void The_next_morning_the_pond_and_the_town_hall_have_something_to_collect()
    {
        using var town = TestTown.Settled(days: 12);
        town.Restart(later: TimeSpan.FromDays(1));
        town.CloseDialogs();
        // Fetched after the restart, so that nothing held from the time before it is used.
        var (pond, config, inventory) = (town.Area.Buildings.FoodFactory!, town.Area.Config, town.Area.Inventory);
        town.LookAt(town.Area.Buildings.TownHall.GetObject()!.Transform.Position);
        var premium = inventory.Items.GetAmount(config.PremiumItem);
        town.Click("TownHallIndicator/Reward");
        Assert.True(inventory.Items.GetAmount(config.PremiumItem) > premium);

        // While the barn is full, a click on the pond only selects it. The pond's button then suggests an upgrade of the barn.
        town.SetOwned(config.FoodItem, inventory.GetLimit(config.FoodItem));
        Choose(town, pond, "ActionButton");
        town.UntilShown<SuggestUpgradeBuildingPopup>();
        town.Click("SuggestUpgradeBuildingPopup/AcceptButton");
        Assert.Same(town.BuildingNamed("Barn"), town.UntilShown<BuildingUpgradePopup>().BuildingUnit);
        town.Press(Key.Escape);
        town.Run(seconds: 0.5);

        // With room in the barn, one click on the pond both collects the food and selects the
        // building.
        town.SetOwned(config.FoodItem, 0);
        town.ClickBuilding(pond);
        Assert.True(inventory.Items.GetAmount(config.FoodItem) > 0);
        town.UntilShown<BuildingActionButtonsPopup>();
        Assert.Same(pond, town.View.SelectedBuilding?.Unit);
    }

    [Fact]
    public void The_pond_offers_its_fish_from_the_first_whole_one_on()
    {
        using var town = TestTown.Settled(days: 12);
        var pond = town.Area.Buildings.FoodFactory!;
        // Used to compare what the pond itself allows with what its button offers.
        var fish = pond.GetSpecialization<SpecializationExtraction>()!;
        town.SetOwned(town.Area.Config.FoodItem, 0);
        var collected = town.RecordCommands<SpecializationExtraction.Collect>();
        town.View.SelectBuilding(pond.GetObject()!);
        // The first round takes away whatever has gathered so far, so that the second one starts
        // from an almost empty pond.
        CollectWhenOffered();

        // The pond can already be collected from while the button is missing, so the button must
        // not depend on CanCollect alone. It has to come with the first whole fish, and the last
        // recorded command must therefore yield exactly 1.
        Assert.True(fish.CanCollect);
        Assert.Null(town.Find("ActionButton"));
        CollectWhenOffered();
        Assert.Equal(1, collected[^1].Result.Amount);

        // Plays on until the button comes, with a limit of 900 seconds, and then gives the click a
        // moment to take effect.
        void CollectWhenOffered()
        {
            town.PlayUntil(() => town.Find("ActionButton") is not null, seconds: 900);
            town.Click("ActionButton");
            town.Run(seconds: 0.1);
        }
    }

    [Fact]
    public void A_thing_is_thrown_out_of_the_warehouse_and_its_slot_stays_empty()
    {
        using var town = TestTown.Settled(days: 12);
        var (warehouse, things) = (town.Area.Buildings.Warehouse!, town.Area.Config.Items.Where(IsThing).ToList());
        // Everything is emptied first, so that the total is known. Zip ends with the shorter list,
        // so only the first three things get an amount: 5 + 1 + 2 = 8.
        foreach (var thing in things) town.SetOwned(thing, 0);
        foreach (var (thing, amount) in things.Zip([5, 1, 2])) town.SetOwned(thing, amount);
        var capacity = warehouse.State.Metrics.ResourceCapacity;
        Choose(town, warehouse, "ActionButton");
        town.UntilShown<WarehousePopup>();
        Assert.Contains($"8 of {capacity}", town.Texts("WarehousePopup"));

        town.Click("WarehousePopup/DeleteButton");
        // A second click on the same pixel must not end the throwing out, since the clicks on the
        // slot below depend on it.
        town.ClickPixel(town.Hand.Pointer);
        town.Click("WarehousePopup/Slot_1");
        // The slot held a single thing, so one click more must change nothing. If the slots closed
        // up, this click would hit the third thing and its amount would no longer be 2.
        town.Click("WarehousePopup/Slot_1");
        Assert.Equal([5, 0, 2], things[..3].Select(town.Area.Inventory.Items.GetAmount));
        Assert.Equal(["5", "2"], town.Texts("WarehousePopup/Content"));
        Assert.Empty(town.Texts("WarehousePopup/Slot_1"));
        Assert.Contains($"7 of {capacity}", town.Texts("WarehousePopup"));

        // The first Escape only ends the mode in which a click throws things out.
        town.Press(Key.Escape);
        // The button's usual label is back, which shows that the popup is still open and only the
        // mode has ended.
        Assert.Contains(TestTown.Say("ui.warehouse.b.delete"), town.Texts("WarehousePopup"));
        town.Press(Key.Escape);
        town.UntilShown<BuildingActionButtonsPopup>();
        Assert.Same(warehouse, town.View.SelectedBuilding?.Unit);

        static bool IsThing(Item item) => item.ItemCategory == ItemCategory.Things;
    }

    [Fact]
    public void Every_button_of_a_building_leads_to_its_screen()
    {
        using var town = TestTown.Settled(days: 12);
        var (house, museum, hall) = (town.BuildingNamed("HouseLight"), town.Area.Buildings.Museum!, town.Area.Buildings.TownHall!);
        // Raised to level 1 before its action button is used to reach the collections.
        TestTown.SetBuildingState(museum, 1);
        Visit<CatHousePopup>(house, "ActionButton");
        Visit<CollectionsPopup>(museum, "ActionButton");
        Visit<BuildingInfoPopup>(house, "InfoButton");

        // The museum's next level requires a higher level of the town hall.
        TestTown.SetBuildingState(hall, 2);
        Choose(town, museum, "UpgradeButton");
        town.UntilShown<BuildingUpgradePopup>();
        // This button leads to the building that is required, so the selection must move from the
        // museum to the town hall.
        town.Click("BuildingUpgradePopup/GoButton");
        town.UntilShown<BuildingActionButtonsPopup>();
        Assert.Same(hall, town.View.SelectedBuilding?.Unit);

        // Closes the screen again and lets half a second pass, so that it isn't in the way of the
        // next click on a building.
        void Visit<T>(Building building, string button) where T : Game.UI.Popup
        {
            Choose(town, building, button);
            town.UntilShown<T>().SimpleClose();
            town.Run(seconds: 0.5);
        }
    }

    [Theory]
    [InlineData("ThPortal", typeof(ThBriefingPopup))]
    [InlineData("HealingTentIndicator/Slider/Background", typeof(BuildingUpgradePopup))]
    [InlineData("BubblePopup_UIBubbleIconAttention", typeof(TokenPopup))]
    public void A_click_that_slips_a_little_opens_its_screen_while_a_building_is_selected(string target, Type screen)
    {
        using var town = new TestTown();
        var tent = town.Area.Buildings.HealingTent!;
        TestTown.SetBuildingState(tent, 1, BuildingState.State.UnderConstruction | BuildingState.State.UnderUpgrade);
        // Another building is selected first, because the slipping click has to end that selection
        // as well as open the screen.
        town.BuildingNamed("CoinStorage").GetObject().SelectBuilding();
        town.UntilShown<BuildingActionButtonsPopup>();
        // A target that is found in the scene by name is clicked at a point where it can be hit.
        // Otherwise the name is taken as that of a building, and the point lies one unit above its
        // position.
        var pixel = town.Find(target) is { } mark
            ? town.ClickablePoint(mark)!.Value
            : CameraManager.MainCamera!.PointOnScreen(town.BuildingNamed(target).GetObject()!.Transform.Position + Vector3.UnitY);

        // The pointer moves 4 pixels between press and release, which must still count as a click
        // and not as dragging the map.
        town.DragPixel(pixel, pixel + new Vector2(4, 0));

        town.Until(() => town.Game.UI.GetTopOpenedPopup(UIManager.Layers.Ui)?.GetType() == screen);
        Assert.Null(town.View.SelectedBuilding);
    }

    [Fact]
    public void Selections_that_follow_faster_than_their_buttons_end_with_the_last_one()
    {
        using var town = new TestTown();
        // With the queue paused, both selections are made before any of their popups can open.
        // After it resumes, only the healing tent may be left.
        town.Game.UI.IsPopupQueuePaused = true;
        town.BuildingNamed("CoinStorage").GetObject().SelectBuilding();
        town.Area.Buildings.HealingTent!.Item.Go(lowerLevel: false);
        town.Game.UI.IsPopupQueuePaused = false;
        town.Run(seconds: 1);
        Assert.Contains(town.Texts("BuildingNamePopup"), text => text == town.Game.Localization.Get("HealingTent.name"));
        town.View.StopSelection();
        town.Run(seconds: 1);
        // Buttons or a name left over from the first selection would show up here.
        Assert.False(town.Game.UI.AnyPopupOpen());
        Assert.Null(town.Shown<BuildingNamePopup>());
    }

    [Fact]
    public void Scripts_find_the_skin_of_a_building_but_not_that_of_a_preview()
    {
        using var town = new TestTown();
        var preview = town.View.BuyNewBuilding(town.Area.Config.Buildings.First(model => model.Name == "HouseLight"))!;
        town.Run(seconds: 0.2);
        var actors = town.World.Actors.All;
        // The preview's own object is found, so the next check fails only because of its skin.
        Assert.Contains(preview.Object, actors);
        Assert.DoesNotContain(actors, actor => actor.Name == preview.GetModelSkinName());
        // Shows that the skin of a placed building is found by the same search, without which the
        // check above could pass for any reason.
        Assert.Contains(actors, actor => actor.Name == town.BuildingNamed("CoinStorage").GetObject()!.GetModelSkinName());
    }

    /// <summary>
    /// Clicks the building and waits for its buttons before pressing one, since they are not there
    /// at the moment of the click. The button is the name of a child of the popup, such as
    /// "InfoButton".
    /// </summary>
    private static void Choose(TestTown town, Building building, string button)
    {
        town.ClickBuilding(building);
        town.UntilShown<BuildingActionButtonsPopup>();
        town.Click($"BuildingActionButtonsPopup_Instance/{button}");
    }
}
