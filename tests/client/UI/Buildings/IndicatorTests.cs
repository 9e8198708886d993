/*
 * Checks the marks that float over buildings, the pointers to buildings out of sight and the
 * buttons of a selected building. The main test is driven by a table: Observe puts a building into
 * a state, reads its marks, selects it, reads its buttons and returns both in the notation of a
 * table cell. SetBlocked and Fill write directly to the town to reach such states. The other tests
 * move buildings, the camera or amounts and check places on the screen, or count the memory that
 * frames allocate.
 */
using System.Numerics;
using System.Reflection;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Buildings.Indicators;
using Game.Utility;
using Moxa.Engine.Ui;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;
using static Shared.GameArea.Buildings.BuildingState.State;

namespace ClientTests;

public sealed class IndicatorTests
{
    /// <summary>
    /// The order counts: Observe lists marks in this order, so a cell must say Complete+Collect and
    /// not the reverse. A mark missing here is not noticed by the table test.
    /// </summary>
    private static readonly string[] _marks = ["Slider", "Complete", "Collect", "RedMark", "Reward", "GreenMark", "Pointer"];
    /// <summary>
    /// The table knows buttons by their first letter only, so these letters must differ.
    /// </summary>
    private static readonly string[] _buttons = ["Info", "Upgrade", "Finish", "Action"];

    /// <summary>
    /// For each building and state: the marks over the building, and behind '|' the first letters of the buttons that a click shows.
    /// </summary>
    private const string Table = """
        building        ruin        blocked  building    done          full                   last
        TownHall        RedMark|IU  |        Slider|IUF  Complete|IU   Reward|IU              |IU
        HouseObservatory RedMark|IU |        Slider|IUFA Complete|IUA  |IUA                   |IUA
        HouseKnights    -           |        Slider|IUFA Complete|IUA  |IUA                   |IUA
        TrainingGround  RedMark|IU  |        Slider|IUF  Complete|IU   |IU                    |IU
        HealingTent     -           |        Slider|IUF  Complete|IU   |IU                    |IU
        FishPond        -           |        Slider|IUF  Complete|IU   Complete+Collect|IUA   |IU
        Barn            -           |        Slider|IUF  Complete|IU   RedMark|IU             |IU
        Warehouse       RedMark|IU  |        Slider|IUFA Complete|IUA  RedMark|IUA            |IUA
        Museum          |IU         |        |IUFA       |IUA          |IUA                   |IUA
        LampTall        -           |        -           -             |I                     |I
        """;

    [Fact]
    public void Every_kind_of_building_has_its_marks_and_buttons_in_every_state()
    {
        using var town = TestTown.Settled(days: 12);
        // Empty entries are dropped, so the columns may be padded freely, but no cell may contain
        // a space. A state in which nothing is shown is written as "|".
        var rows = Table.Split('\n').Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)).ToList();
        foreach (var row in rows.Skip(1))
        {
            var building = town.BuildingNamed(row[0]);
            town.LookAt(building.GetObject()!.Transform.Position);
            // The building's name and each "-" are copied, so those states are not tried. The
            // query is lazy: the states are run through once, from left to right, when the row is
            // joined below.
            var seen = rows[0].Select((state, i) => i == 0 || row[i] == "-" ? row[i] : Observe(town, building, state));
            Assert.Equal(string.Join(' ', row), string.Join(' ', seen));
        }
    }

    [Theory, InlineData(None, false), InlineData(UnderConstruction | UnderUpgrade, true)]
    public void A_pond_full_of_fish_also_shows_that_it_is_improved(BuildingState.State state, bool isShown)
    {
        using var town = TestTown.Settled(days: 12);
        var pond = town.BuildingNamed("FishPond");
        town.LookAt(pond.GetObject()!.Transform.Position);
        TestTown.SetBuildingState(pond, 1, state);
        // Comes after the state is set, because the amount depends on the capacity of the current
        // level.
        Fill(town, pond, isFull: true);
        town.Run(seconds: 0.05);
        Assert.NotNull(town.Find("FishPondIndicator/Collect"));
        Assert.Equal(isShown, town.Find("FishPondIndicator/Construction") is not null);
    }

    [Fact]
    public void A_building_out_of_sight_gets_a_pointer_at_the_edge_that_it_lies_beyond()
    {
        using var town = new TestTown();
        var storage = town.BuildingNamed("CoinStorage");
        var (view, camera) = (storage.GetObject()!, CameraManager.MainCamera!);
        town.Run(seconds: 0.5);
        // Half the canvas, so that a position measured from the middle and divided by it is 1 at
        // the right or upper edge.
        var (indicator, edge) = (town.Find("CoinStorageIndicator")!, town.World.Canvases.Size / 2);
        var (right, ahead) = (camera.Transform.Right, Vector3.Normalize(camera.Transform.Forward with { Y = 0 }));
        // Out of sight but with nothing to report, the building must not get a pointer.
        view.Transform.Position += right * 200;
        town.Run(seconds: 0.1);
        Assert.Null(town.Find("CoinStorageIndicator/Pointer"));

        // Full of coins, the storage has something to report, so from here on a pointer is
        // expected.
        town.SetOwned(town.Area.Config.CoinItem, town.Area.Inventory.GetLimit(town.Area.Config.CoinItem));
        // The third direction leads back towards the camera, which is the lower edge of the
        // screen.
        foreach (var (away, side) in new[] { (right, Vector2.UnitX), (-right, -Vector2.UnitX), (-ahead, -Vector2.UnitY) })
        {
            view.Transform.Position = CameraManager.CameraTargetGround() + away * 200;
            town.Run(seconds: 0.1);
            // The pointer must be there and yet offer no point that takes a click.
            Assert.Null(town.ClickablePoint(town.Find("CoinStorageIndicator/Pointer")!));
            // The product keeps only the part towards the expected side. On a canvas 1000 wide, a
            // place 450 right of the middle gives 450 / 500 = 0.9, which is near the edge but
            // still inside.
            Assert.InRange(Vector2.Dot(indicator.AnchoredPosition / edge, side), 0.75f, 0.99f);
        }
    }

    [Fact]
    public void The_buttons_and_the_name_of_a_selected_building_go_out_of_sight_with_it()
    {
        using var town = new TestTown();
        var storage = town.BuildingNamed("CoinStorage").GetObject()!;
        storage.SelectBuilding();
        town.Run(seconds: 0.5);
        var (place, right) = (storage.Transform.Position, CameraManager.MainCamera!.Transform.Right);
        // First away and then back, so that the parts must also return. The camera moves here,
        // while the building stays and remains selected.
        foreach (var (away, isSeen) in new[] { (200, false), (0, true) })
        {
            town.LookAt(place + right * away);
            Assert.Equal(isSeen, town.Find("BuildingActionButtonsPopup_Instance/InfoButton") is not null);
            Assert.Equal(isSeen, town.Find("BuildingNamePopup/Plate") is not null);
        }
    }

    [Fact]
    public void The_pointers_of_neighbours_stand_side_by_side()
    {
        using var town = TestTown.Settled(days: 12);
        var away = CameraManager.CameraTargetGround() + CameraManager.MainCamera!.Transform.Right * 200;
        foreach (var item in new[] { town.Area.Config.CoinItem, town.Area.Config.FoodItem })
            town.SetOwned(item, town.Area.Inventory.GetLimit(item));
        // Both buildings are put in the very same place, so their pointers would coincide if they
        // didn't make room for each other.
        foreach (var name in new[] { "CoinStorage", "Barn" }) town.BuildingNamed(name).GetObject()!.Transform.Position = away;
        town.Run(seconds: 0.5);
        var (one, other) = (town.Find("CoinStorageIndicator/Pointer")!, town.Find("BarnIndicator/Pointer")!);
        Assert.True(Vector3.Distance(one.Position, other.Position) >= one.Size.Y);
    }

    [Theory]
    [InlineData("CoinStorageIndicator/RedMark", None, false)]
    [InlineData("CoinStorageIndicator/Slider", UnderConstruction | UnderUpgrade, false)]
    [InlineData("BuildingNamePopup/Plate", None, true)]
    [InlineData("BuildingActionButtonsPopup_Instance/InfoButton", None, true)]
    public void What_is_shown_at_a_building_keeps_clear_of_the_HUD(string part, BuildingState.State state, bool isSelected)
    {
        using var town = new TestTown();
        var storage = town.BuildingNamed("CoinStorage");
        TestTown.SetBuildingState(storage, 1, state);
        town.SetOwned(town.Area.Config.CoinItem, town.Area.Inventory.GetLimit(town.Area.Config.CoinItem));
        var view = storage.GetObject()!;
        if (isSelected) view.SelectBuilding();
        town.Run(seconds: 1);
        var (camera, middle) = (CameraManager.MainCamera!.Transform, CameraManager.CameraTargetGround());
        // Measured once before the building starts to move, and used for all places below.
        var hud = new[] { "LevelCounter", "Counters", "ArchQuestBTN", "ArchThBTN", "ArchCotopedialBTN", "ArchShopBTN", "SettingsButton" }
            .Select(name => BoundsOf(town.Find(name)!)).ToList();
        var seen = 0;
        // Tries 21 by 21 places, 441 in all, on the ground around the middle of the view.
        for (var x = -30; x <= 30; x += 3)
            for (var y = -30; y <= 30; y += 3)
            {
                view.Transform.Position = middle + camera.Right * x + Vector3.Normalize(camera.Forward with { Y = 0 }) * y;
                town.World.Step(0.5f);      // The part glides to its place, which takes one long frame.
                if (town.Find(part) is not { } shown) continue;
                seen++;
                Assert.DoesNotContain(hud, BoundsOf(shown).Overlaps);
            }
        // Places where the part is not shown are skipped, so without this minimum the test could
        // pass without having compared anything.
        Assert.InRange(seen, 50, int.MaxValue);
    }

    [Fact]
    public void Sixty_indicators_leave_no_garbage()
    {
        using var town = new TestTown();
        TestTown.SetBuildingState(town.Area.Buildings.HealingTent!, 1, UnderConstruction | UnderUpgrade);
        town.SetOwned(town.Area.Config.CoinItem, town.Area.Inventory.GetLimit(town.Area.Config.CoinItem));
        // Unblocks all buildings, since a blocked one shows no marks.
        foreach (var building in town.Area.Buildings) SetBlocked(building, false);
        var buildings = town.View.Buildings.Where(building => building.IndicatorTask is not null).ToList();
        // Opens further indicators over the same buildings in turn until there are 60. With 12
        // buildings, each would end up with five.
        for (var i = buildings.Count; i < 60; i++) _ = BuildingsIndicatorPopup.TryOpen(buildings[i % buildings.Count]);
        // Lets the opening and other one-time work finish, so that only steady frames are
        // measured.
        town.Run(seconds: 3);
        // Counts only what this thread allocates. The 300 steps must add nothing at all, so a
        // single closure, boxed value or new string in the work of a frame is enough to fail.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < 300; frame++) town.World.Step(1 / 60f);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    /// <summary>
    /// Carries two opposite corners into world space and drops the depth. The result fits only
    /// areas that are not rotated.
    /// </summary>
    private static Rect BoundsOf(RectTransform area) =>
        new(area.ToWorld(new(area.Rect.Min, 0)).AsVector2(), area.ToWorld(new(area.Rect.Max, 0)).AsVector2());

    private static string Observe(TestTown town, Building building, string state)
    {
        // Ruin and blocked share level 0 and differ only in the locked cells. Of the table's
        // states, only "last" reaches the default case.
        var (level, flags) = state switch
        {
            "ruin" or "blocked" => (0, None),
            "building" => (1, UnderConstruction | UnderUpgrade),
            "done" => (1, UnderConstruction | UnderUpgrade | ConstructionCompleted),
            "full" => (1, None),
            _ => (int.MaxValue, None),
        };
        TestTown.SetBuildingState(building, level, flags);
        SetBlocked(building, state == "blocked");
        Fill(town, building, state == "full");
        town.Run(seconds: 0.05);
        // Must be read before the building is selected, because selecting it hides the marks, as
        // the check further down demands.
        var marks = _marks.Where(mark => town.Find($"{building.Item.Name}Indicator/{mark}") is not null).ToList();
        building.GetObject().SelectBuilding();
        town.Run(seconds: 0.3);
        var buttons = _buttons.Where(button => town.Find($"BuildingActionButtonsPopup_Instance/{button}Button") is not null).ToList();
        Assert.DoesNotContain(_marks, mark => town.Find($"{building.Item.Name}Indicator/{mark}") is not null);
        // Ends the selection and waits, so that the next state doesn't begin with these buttons
        // still open.
        town.View.StopSelection();
        town.Run(seconds: 0.3);
        // Two marks and three buttons give, for example, "Complete+Collect|IUA".
        return $"{string.Join('+', marks)}|{string.Concat(buttons.Select(button => button[0]))}";
    }

    /// <summary>
    /// Locks or frees the grid cells under the building. The cells keep this state, so Observe sets
    /// it each time, also to false.
    /// </summary>
    private static void SetBlocked(Building building, bool isBlocked) =>
        building.GameArea.Area.GridCells.SetCellState(building.GetObject()!.UnitBounds, CellState.Locked, isBlocked);

    /// <summary>Fills the building's storage, or empties it.</summary>
    private static void Fill(TestTown town, Building building, bool isFull)
    {
        // Taken from the current level, so the level must be set before this is called.
        var capacity = isFull ? building.State.Metrics.ResourceCapacity : 0;
        // The specialization is tried before the category. A building that fits no case is left as
        // it is.
        switch (building.Specialization, building.Item.ItemCategory)
        {
            case (SpecializationTownHall hall, _):
                typeof(SpecializationTownHall).GetProperty(nameof(hall.HasReward))!.SetValue(hall, isFull);
                break;
            case (SpecializationExtraction extraction, _):
                // The method is not public and is found by its name as text, so renaming it breaks
                // this only when the test runs.
                typeof(SpecializationExtraction)
                    .GetMethod("StartOver", BindingFlags.Instance | BindingFlags.NonPublic)!
                    .Invoke(extraction, [capacity]);
                break;
            case (_, ItemCategory.Storage):
                // This is the player's stock of the item and not something of the building's own,
                // so other buildings that depend on the item see it too.
                town.SetOwned(building.Item.ResourceItem!, capacity);
                break;
            case (_, ItemCategory.Warehouse):
                var things = town.Area.Config.Items.Where(item => item.ItemCategory == ItemCategory.Things).ToList();
                // The last thing gets the whole capacity and the others nothing, so that the sum
                // is exactly the capacity.
                foreach (var thing in things) town.SetOwned(thing, thing == things[^1] ? capacity : 0);
                break;
        }
    }
}
