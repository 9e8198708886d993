/*
 * Checks in a whole test town what the camera shows from close by and where it may go. The tests
 * move the camera through the game's camera manager, let the town run until the move is over, and
 * then measure positions on the screen, the opacity of a model or what lies under the pointer. The
 * limits of the camera are read from the settings on the main camera's object, with no flight to
 * each cell. That camera is reached through a static property, so a town has to exist before it is
 * used.
 */
using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Buildings;
using Game.Utility;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Items;

namespace ClientTests;

/// <summary>What the player sees of the town when the camera is close.</summary>
public class TownViewTests
{
    private const float Nearest = 16;

    /// <summary>
    /// The three sizes have the same shape, 16:9, so places can be compared as shares of the
    /// screen.
    /// </summary>
    [Theory, InlineData(1280, 720), InlineData(1600, 900), InlineData(800, 450)]
    public void A_selected_building_is_in_the_middle_with_its_buttons_below(int width, int height)
    {
        using var town = new TestTown(days: 30);
        town.World.Screen.Size = new(width, height);
        LookFromNear(town, Vector3.Zero);
        foreach (var building in town.View.Buildings.Where(building => building.Item.ItemCategory != ItemCategory.Decoration))
        {
            town.View.SelectBuilding(building);
            // The camera needs a moment to bring the building to the middle, and the buttons open
            // on their own time, so both are waited for.
            town.Run(seconds: 0.3);
            town.UntilShown<BuildingActionButtonsPopup>();
            var name = building.Item.Name;
            var place = CameraManager.MainCamera!.WorldToScreen(building.Transform.Position).AsVector2() / town.World.Screen.Size;
            Assert.True(Vector2.Distance(place, new(0.5f)) < 0.03f, $"{name} is seen at {place}.");
            // The parent of one button is the row that holds the buttons, and the middle of that
            // row is what counts.
            var buttons = (RectTransform)town.Find("BuildingActionButtonsPopup_Instance/InfoButton")!.Parent!;
            place = buttons.GetCenterOfRectTransformInScreenSpace() / town.World.Screen.Size;
            // Y runs upwards here: less than 0.5 is the lower half, and more than 0.1 keeps the
            // buttons off the lower edge.
            Assert.True(MathF.Abs(place.X - 0.5f) < 0.03f && place.Y is > 0.1f and < 0.5f, $"The buttons of {name} are at {place}.");
            town.View.StopSelection();
            // Without this wait, the next building could be measured against the buttons of the
            // last one.
            town.Until(() => town.Shown<BuildingActionButtonsPopup>() is null);
        }
    }

    [Fact]
    public void The_camera_can_look_at_all_land_that_is_lit_and_not_into_the_bare_darkness()
    {
        using var town = new TestTown();
        // The corner cell is the counterexample: it is out of reach while its land is dark and
        // within reach after the unlocking.
        var corner = town.View.GridToWorld(new(0, 0));
        AssertLitLandIsSeen(town);
        Assert.False(CanLookAt(corner));

        town.Do(new Expansion.DebugUnlock());
        AssertLitLandIsSeen(town);
        Assert.True(CanLookAt(corner));
    }

    [Fact]
    public void The_camera_remembers_where_the_player_had_it()
    {
        using var town = new TestTown();
        var place = CameraManager.MainCamera!.Transform.Position;
        town.Game.Cameras.TransitionToPosition(new(8, 0, 8), duration: 0.5f);
        town.Run(seconds: 1);
        Assert.NotEqual(place, CameraManager.MainCamera.Transform.Position);
        // A flight that the game starts must not count as the player's own move, so the remembered
        // place is still the one from before it.
        Assert.Equal(place, town.Game.Cameras.LastUserControl!.Position);
    }

    [Fact]
    public void The_town_hall_fades_out_while_the_camera_flies_through_it()
    {
        using var town = new TestTown(days: 30);
        var hall = town.View.Buildings.First(building => building.Item.Name == "TownHall");
        // A building may have several renderers. The one that shows its current skin is the one
        // that has to fade.
        var model = hall.Object.AllInChildren<ModelRenderer>().First(model => model.Model == hall.GetModelSkinName());
        var (front, back) = (hall.Transform.Position, hall.Transform.Position - new Vector3(9.5f, 0, 9.5f));
        LookFromNear(town, front);
        Assert.Equal(1, model.Opacity);
        Assert.True(IsUnderPointer(town, hall));

        town.Game.Cameras.TransitionToPosition(back, duration: 4);
        // 250 frames of 1/60 second take about 4.2 seconds, just longer than the flight. From one
        // frame to the next the opacity may fall by up to 0.1 but never rise, so neither a sudden
        // jump nor a flicker passes.
        for (var (frame, before) = (0, 1f); frame < 250; frame++, before = model.Opacity)
        {
            town.World.Step(1 / 60f);
            Assert.InRange(before - model.Opacity, 0, 0.1f);
        }
        Assert.Equal(0, model.Opacity);
        // A hall that can't be seen must not catch clicks either.
        Assert.False(IsUnderPointer(town, hall));

        LookFromNear(town, front);
        Assert.Equal(1, model.Opacity);
        Assert.True(IsUnderPointer(town, hall));
    }

    private static void LookFromNear(TestTown town, Vector3 place)
    {
        town.Game.Cameras.TransitionToView(place, Nearest, duration: 0.1f);
        // One second is well over the 0.1 that the move takes, so the view has come to rest when
        // the caller measures it.
        town.Run(seconds: 1);
    }

    private static bool IsUnderPointer(TestTown town, BuildingObject building) =>
        town.World.Pointers.HitTest(town.World.Screen.Size / 2).Object == building.Object;

    private static void AssertLitLandIsSeen(TestTown town)
    {
        var cells = town.View.GridCells;
        // A cell counts as lit if it has no flag except perhaps Occupied, so land under buildings
        // has to be within reach too.
        for (var y = 0; y < cells.Data.Height; y++)
            for (var x = 0; x < cells.Data.Width; x++)
                if ((cells.GetCellState(x, y) & ~CellState.Occupied) == 0)
                    Assert.True(CanLookAt(cells.GridToWorld(new GridPosition(x, y))), $"The camera doesn't reach {x}, {y}.");
    }

    private static bool CanLookAt(Vector3 place)
    {
        var ground = new Vector2(place.X, place.Z);
        // Restrict gives a place within the bounds back unchanged, so a place that is moved by
        // 0.01 or more is out of reach. The distance is 0 because the bounds are widest there.
        return Vector2.Distance(ground, CameraManager.MainCamera!.Object.Get<CameraSettings>()!.Restrict(ground, distance: 0)) < 0.01f;
    }
}
