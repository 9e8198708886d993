/*
 * Drives a town through simulated clicks, drags and waits, then checks which building the view
 * holds as selected or editable and which grid cells it covers. Each test builds and disposes its
 * own TestTown, so nothing carries over between them. Several tests go through Lift, which selects
 * a building, drags it aside and leaves it editable until the confirm or cancel button ends that
 * state. Purchases start from BuyNewBuilding instead, whose preview is confirmed or cancelled with
 * the same buttons. Run and Until let frames pass between the steps, so that the assertions see
 * the outcome of the input.
 */
using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Buildings;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine.Input;
using Shared.GameArea;
using Shared.GameArea.Buildings;

namespace ClientTests;

/// <summary>The player moves, turns and buys buildings with the mouse.</summary>
public sealed class PlacementTests
{
    /// <summary>
    /// Added to a building's position to aim the pointer two units up, at its body instead of the
    /// ground at its foot.
    /// </summary>
    private static readonly Vector3 _wall = Vector3.UnitY * 2;
    /// <summary>
    /// The distance Lift drags along X. It must agree with the X + 3 that the restart test expects.
    /// </summary>
    private static readonly Vector3 _threeCells = Vector3.UnitX * 3 * GridExtensions.CellSize;

    /// <summary>
    /// The same drag is spread over ten frames or made in a single jump, and both must end on the
    /// same cell.
    /// </summary>
    [Theory, InlineData(10), InlineData(1)]
    public void A_building_that_was_dragged_and_confirmed_stands_there_after_a_restart(int frames)
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        var before = storage.UnitPosition;
        Lift(town, storage, frames);
        town.Click("ConfirmBuildingButton");
        town.Until(() => town.View.EditableBuilding is null);

        Assert.Equal(new GridPosition(before.X + 3, before.Y), storage.UnitPosition);
        // The stored bounds must match those computed anew from the position and rotation, or the
        // building would occupy cells other than the ones it stands on.
        Assert.Equal(storage.UnitBounds, storage.GetGridBounds(storage.UnitRotation));
        var after = storage.Transform.Position;
        town.Restart();
        // Looks the building up again, because the object found before the restart belongs to the
        // old view.
        Assert.Equal(after, Find(town, "CoinStorage").Transform.Position);
    }

    [Fact]
    public void A_building_can_be_turned_and_goes_back_when_the_player_gives_up()
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        var (place, cells) = (storage.Transform.Position, storage.UnitBounds);
        Lift(town, storage);
        town.Click("RotateButton");
        // The turn shows in the edit state only, which is why cancelling can drop it together with
        // the new place.
        Assert.Equal(GridRotation.Rotate90, storage.Interaction.EditRotation);
        town.Click("CancelButton");
        town.Until(() => town.View.EditableBuilding is null);
        Assert.Equal(place, storage.Transform.Position);
        Assert.Equal(cells, storage.Interaction.EditGridBounds);
        // The cells must count as occupied again after the cancel, or another building could be
        // put on top of this one.
        Assert.False(town.View.GridCells.IsAreaFree(cells));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_building_is_deselected_when_another_screen_replaces_its_buttons(bool isLifted)
    {
        using var town = new TestTown { ExpectsErrors = true };
        var storage = Find(town, "CoinStorage");
        if (isLifted) town.View.MoveBuilding(storage, animateGridAppearing: false);
        else town.View.SelectBuilding(storage);

        _ = WarehousePopup.TryOpen(force: true);
        town.UntilShown<WarehousePopup>();

        // The ?? yields null only if both properties are null, so this one check covers the
        // selected and the lifted case.
        Assert.Null(town.View.SelectedBuilding ?? town.View.EditableBuilding);
        Assert.EndsWith("is overriden by (WarehousePopup)", Assert.Single(town.Errors).Message);
    }

    /// <summary>
    /// A press of 0.25 seconds is short enough to select, and one of 1 second lifts. At 0.6 seconds
    /// the press is too long for a click but too short to lift, so nothing happens. A lifted
    /// building no longer counts as selected.
    /// </summary>
    [Theory, InlineData(0.25, true, false), InlineData(0.6, false, false), InlineData(1, false, true)]
    public void A_short_press_selects_a_building_and_one_that_fills_the_bar_lifts_it(double seconds, bool selects, bool lifts)
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        town.Click(storage.Transform.Position + _wall, hold: seconds);
        town.Run(seconds: 1);
        Assert.Same(selects ? storage : null, town.View.SelectedBuilding);
        Assert.Same(lifts ? storage : null, town.View.EditableBuilding);
    }

    [Fact]
    public void A_double_click_selects_a_building_though_another_has_come_under_the_pointer()
    {
        using var town = new TestTown();
        town.Run(1);
        var storage = Find(town, "CoinStorage");
        town.Click(storage.Transform.Position + _wall);
        town.Run(0.15);
        // Puts the town hall under the unmoved pointer between the two clicks. The second click
        // comes 0.15 seconds after the first and must still count for the storage, not for the
        // hall.
        Find(town, "TownHall").Transform.Position = CameraManager.ScreenToGround(town.Hand.Pointer);
        town.ClickPixel(town.Hand.Pointer);
        town.Run(1);
        Assert.Same(storage, town.View.SelectedBuilding);
    }

    [Fact]
    public void A_double_click_follows_a_cat_though_a_building_has_come_under_the_pointer()
    {
        using var town = TestTown.Settled(days: 1);
        var cat = town.View.Cats.First(cat => !cat.IsAtHome);
        town.ClickInTown(cat.Object);
        town.Run(0.3);
        Find(town, "TownHall").Transform.Position = CameraManager.ScreenToGround(town.Hand.Pointer);
        town.ClickPixel(town.Hand.Pointer);
        town.Run(1);
        // Comparing the pair checks both halves at once: the cat is selected, and the click did
        // not also select the town hall.
        Assert.Equal((cat, null), (town.View.SelectedCat, town.View.SelectedBuilding));
    }

    /// <summary>
    /// The way is in pixels. Slips of 0, 3 and 7 pixels still count as a click and end the
    /// selection, while 9 and 90 count as a drag and keep it, so the limit lies between 7 and 9.
    /// </summary>
    [Theory, InlineData(0, true), InlineData(3, true), InlineData(7, true), InlineData(9, false), InlineData(90, false)]
    public void A_click_on_bare_land_ends_a_selection_though_the_hand_slips_and_a_drag_does_not(float way, bool ends)
    {
        using var town = new TestTown();
        town.Run(1);
        var storage = Find(town, "CoinStorage");
        town.Click(storage.Transform.Position + _wall);
        town.Run(1);
        Assert.Same(storage, town.View.SelectedBuilding);

        var land = FindLand(town);
        town.DragPixel(land, land + new Vector2(way, 0));
        Assert.Same(ends ? null : storage, town.View.SelectedBuilding);
    }

    [Fact]
    public void A_building_from_the_shop_is_bought_where_it_is_put_down()
    {
        using var town = new TestTown();
        // Loops over a copy, so that collecting a reward can change the area's own list meanwhile.
        foreach (var gift in town.Area.Area.AreaRewards.ToList()) town.Do(new Shared.GameArea.WorldMap.AreaReward.Collect(gift.Id));
        var cottage = town.Area.Config.Buildings.First(b => b.Name == "HouseLight");
        var preview = town.View.BuyNewBuilding(cottage)!;
        var confirmed = false;
        preview.SetBuyConfirmationhandler(wasConfirm => confirmed = wasConfirm);
        town.Run(seconds: 0.5);
        Assert.True(preview.Interaction.IsPositionFree);
        // Keeps the cells before confirming, because the preview does not outlive the purchase. A
        // separate building, found by name below, must then stand on exactly these cells.
        var cells = preview.Interaction.EditGridBounds;
        town.Click("ConfirmBuildingButton");
        town.Until(() => confirmed);

        town.Run(seconds: 0.1);
        Assert.False(preview.IsAlive);
        Assert.Equal(cells, Find(town, "HouseLight").UnitBounds);
        Assert.EndsWith("ConstructionPrefab", Find(town, "HouseLight").GetModelSkinName(), StringComparison.Ordinal);
    }

    [Fact]
    public void A_triple_click_buys_one_decoration_and_two_clicks_a_second_buy_two()
    {
        using var town = TestTown.Settled(days: 12);
        var bought = town.RecordCommands<Building.Purchase>();
        town.OpenShop(ShopPopup.Page.Decorations);
        town.Click("ShopPopup/LampString/BtnBuy");
        town.UntilShown<BuildingEditButtonsPopup>();
        town.Click("ConfirmBuildingButton");
        // The confirmation above buys the first lamp. A round waits, clicks the same pixel and
        // runs 0.1 seconds more, so the clicks come roughly 0.25, 0.25, 0.4, 0.5, 0.25 and 0.25
        // seconds apart. The quick ones add nothing, and the two slower ones raise the count from
        // 1 to 2 and then to 3.
        foreach (var (rest, count) in (ReadOnlySpan<(double, int)>)[(0.15, 1), (0.15, 1), (0.3, 2), (0.4, 3), (0.15, 3), (0.15, 3)])
        {
            town.Run(rest);
            town.ClickPixel(town.Hand.Pointer);
            town.Run(0.1);
            Assert.Equal(count, bought.Count);
        }
    }

    [Fact]
    public void The_first_house_is_offered_a_place_beside_the_paths()
    {
        using var town = new TestTown();
        var preview = town.View.BuyNewBuilding(town.Area.Config.Buildings.First(b => b.Name == "HouseLight"))!;
        Assert.False(Paving.IsUnder(preview.Interaction.EditGridBounds));
    }

    [Fact]
    public void A_building_from_the_shop_is_offered_a_free_place_that_no_other_building_hides()
    {
        using var town = new TestTown(days: 8);
        var fountain = town.Area.Config.Buildings.First(b => b.Name == "FounCat");
        foreach (var name in (string[])["TownHall", "Barn", "HouseObservatory"])
        {
            var there = Find(town, name).Transform.Position;
            // Moves the camera over a different building in each round, since the offered place
            // must lie within 12 units of where the camera looks.
            town.Game.Cameras.TransitionToPosition(there, duration: 0.1f);
            town.Run(seconds: 0.2);
            var preview = town.View.BuyNewBuilding(fountain)!;
            var place = town.View.GetWorldPosition(preview.Interaction.EditGridBounds);
            Assert.True(preview.Interaction.IsPositionFree);
            Assert.InRange(Vector3.Distance(there, place), 0, 12);
            // Ends the preview before the sight test, so that the place is judged against the
            // buildings that remain. The place was computed earlier for that reason.
            town.View.StopMoving(preview);
            town.Run(seconds: 0.1);
            Assert.True(town.View.IsInPlainSight(place));
        }
    }

    /// <summary>
    /// The values are fractions of the grid: the four corners and one point further in. The code
    /// multiplies by size minus one, so that 1 gives the last cell and not one beyond it; with a
    /// width of 51, 0.2 gives column 10.
    /// </summary>
    [Theory, InlineData(0, 0), InlineData(0, 1), InlineData(1, 0), InlineData(1, 1), InlineData(0.2f, 0.6f)]
    public void A_building_from_the_shop_is_offered_a_place_in_plain_sight_though_the_camera_looks_into_the_Dark(float x, float y)
    {
        using var town = new TestTown(days: 2);
        var grid = town.View.GridCells.Data;
        town.LookAt(town.View.GridToWorld(new((int)(x * (grid.Width - 1)), (int)(y * (grid.Height - 1)))));
        var preview = town.View.BuyNewBuilding(town.Area.Config.Buildings.First(b => b.Name == "HouseTower"))!;
        var cells = preview.Interaction.EditGridBounds;
        town.View.StopMoving(preview);
        town.Run(seconds: 0.1);
        Assert.True(town.View.IsInPlainSight(town.View.GetWorldPosition(cells)) && !town.View.IsInMist(cells));
    }

    [Fact]
    public void A_building_whose_purchase_is_refused_can_still_be_placed()
    {
        using var town = new TestTown { ExpectsErrors = true };
        var preview = town.View.BuyNewBuilding(town.Area.Config.Buildings.First(b => b.Name == "HouseTower"))!;
        var isTold = false;
        preview.SetBuyConfirmationhandler(_ => isTold = true);
        town.Run(seconds: 0.5);
        town.Click("ConfirmBuildingButton");
        town.Run(seconds: 0.5);
        // A refusal leaves the preview editable and does not call the handler. The handler is
        // called only once the player cancels, which is why isTold must still be false here.
        Assert.Same(preview, town.View.EditableBuilding);
        Assert.False(isTold);
        town.Click("CancelButton");
        town.Until(() => isTold);
        Assert.Null(town.View.EditableBuilding);
    }

    [Fact]
    public void The_camera_steps_back_from_a_high_building_that_is_lifted_by_its_roof_and_the_building_stays()
    {
        using var town = new TestTown(days: 8);
        var hall = SelectFromNear(town, "TownHall");
        var (place, height) = (hall.Transform.Position, hall.Collider.Relief!.Max.Y);
        var roof = town.World.Screen.Size * new Vector2(0.4f, 0.8f);
        // Holding for a second lifts the hall, and the 20 pixels are only a slight movement. The
        // hall may shift by at most one unit, although the pointer holds it by the roof and the
        // camera moves away.
        town.DragPixel(roof, roof + new Vector2(20, 0), hold: 1);
        Assert.Same(hall, town.View.EditableBuilding);
        Assert.True(CameraManager.MainCamera!.Transform.Position.Y > height);
        Assert.InRange(Vector3.Distance(place, hall.Transform.Position), 0, 1);
    }

    /// <summary>
    /// The pointer covers a quarter of the screen's width in 1, 12 or 60 frames, so it may arrive
    /// early or travel along with the camera. The ground point is computed after the drag, with the
    /// camera where it then stands.
    /// </summary>
    [Theory, InlineData(1), InlineData(12), InlineData(60)]
    public void A_high_building_that_is_dragged_while_the_camera_steps_back_ends_under_the_pointer(int frames)
    {
        using var town = new TestTown(days: 8);
        var hall = SelectFromNear(town, "TownHall");
        var middle = town.World.Screen.Size / 2;
        town.DragPixel(middle, middle * new Vector2(1.5f, 1), frames: frames);
        Assert.InRange(Vector3.Distance(CameraManager.ScreenToGround(town.Hand.Pointer), hall.Transform.Position), 0, 2);
    }

    [Fact]
    public void A_tap_on_the_land_moves_the_building_that_is_being_placed()
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        Lift(town, storage);
        // Four columns before the lowest X lies outside the building's present cells, so it can
        // contain this cell only after a move. With a minimum of (20, 10), the tap goes to (16,
        // 11).
        var cell = new GridPosition(storage.Interaction.EditGridBounds.Min.X - 4, storage.Interaction.EditGridBounds.Min.Y + 1);
        town.Click(town.View.GridToWorld(cell));
        var cells = storage.Interaction.EditGridBounds;
        Assert.True(cells.Contains(cell.X, cell.Y));

        // A click on the building itself must not move it to the land behind.
        town.Click(storage.Transform.Position + _wall);
        Assert.Equal(cells, storage.Interaction.EditGridBounds);

        town.ClickPixel(town.Find("Plate")!.GetCenterOfRectTransformInScreenSpace());        // The building's name, above the buttons.
        Assert.Equal(cells, storage.Interaction.EditGridBounds);

        town.Press(Key.S);
        // Moves the building by three eighths of a cell, too little to reach the next one. After S
        // it must stay off the position that belongs to its cells, so it no longer snaps to the
        // grid while dragged.
        town.Drag(storage.Transform.Position, storage.Transform.Position + _threeCells / 8);
        Assert.NotEqual(town.View.GetWorldPosition(storage.Interaction.EditGridBounds), storage.Transform.Position);
    }

    [Theory, InlineData(-1), InlineData(1)]
    public void The_name_of_a_building_that_is_being_placed_stands_over_its_buttons_at_the_edge_of_the_screen(int side)
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        Lift(town, storage);
        // Looks 50 units to one side, which pushes the building towards the opposite edge of the
        // screen.
        town.LookAt(storage.Transform.Position + CameraManager.MainCamera!.Transform.Right * side * 50);
        // The sum of the two buttons' X equals twice the plate's X when the plate is centred
        // between them. Comparing sums makes the tolerance half a pixel for the plate itself.
        Assert.Equal(Middle("ConfirmBuildingButton") + Middle("CancelButton"), 2 * Middle("BuildingNamePopup/Plate"), tolerance: 1);

        float Middle(string name) => town.Find(name)!.GetCenterOfRectTransformInScreenSpace().X;
    }

    [Fact]
    public void A_building_goes_no_further_than_the_grid()
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        Lift(town, storage);
        var corner = town.View.GridToWorld(new(0, 0));
        // Drags nine units past the corner cell in both directions. The building must stop with
        // its cells still covering (0, 0), where it has no room, so confirming is refused and it
        // stays editable.
        town.Drag(storage.Transform.Position + Vector3.UnitY, corner - new Vector3(9, 0, 9));
        Assert.True(storage.Interaction.EditGridBounds.Contains(0, 0));
        Assert.False(storage.Interaction.IsPositionFree);
        town.Click("ConfirmBuildingButton");
        Assert.Same(storage, town.View.EditableBuilding);
        Assert.Equal([TestTown.Say("ui.bedit.noroom")], town.Texts("TooltipPanel"));
        Assert.Contains(town.Playing(), clip => clip!.Name == "sounds/Refuse");
    }

    /// <summary>
    /// Takes the first building with this name, and throws if the town has none.
    /// </summary>
    private static BuildingObject Find(TestTown town, string name) => town.View.Buildings.First(b => b.Item.Name == name);

    /// <summary>Moves the camera as near to a building as it goes, and selects the building.</summary>
    private static BuildingObject SelectFromNear(TestTown town, string name)
    {
        var (building, cameras) = (Find(town, name), town.Game.Cameras);
        // The move takes 0.1 seconds and the wait below 0.5, so the camera has arrived before the
        // building is selected.
        cameras.TransitionToView(building.Transform.Position, cameras.MainCameraSettings.BoundsViewDistance.X, duration: 0.1f);
        town.Run(seconds: 0.5);
        building.SelectBuilding();
        town.Run(seconds: 0.5);
        return building;
    }

    /// <summary>A pixel at which nothing handles a click.</summary>
    private static Vector2 FindLand(TestTown town) =>
        (from x in Enumerable.Range(1, 9)
         from y in Enumerable.Range(1, 9)
         select town.World.Screen.Size * new Vector2(x, y) / 10)
        .First(pixel => town.World.Pointers.HitTest(pixel) is { IsUi: false, Object: { } hit } && hit.InParents<InteractionBase>() is null);

    /// <summary>Selects a building and drags it three cells aside.</summary>
    private static void Lift(TestTown town, BuildingObject building, int frames = 10)
    {
        town.Click(building.Transform.Position + _wall);
        Assert.Same(building, town.View.SelectedBuilding);
        // Separates the click that selects from the press that starts the drag. The assertions
        // before and after stop a test at once if either step failed, so callers can rely on an
        // editable building.
        town.Run(seconds: 0.5);
        town.Drag(building.Transform.Position + _wall, building.Transform.Position + _wall + _threeCells, frames);
        Assert.Same(building, town.View.EditableBuilding);
        town.Run(seconds: 0.2);
    }
}
