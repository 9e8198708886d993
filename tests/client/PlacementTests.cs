/*
 * Plays the moving of a building from selection to confirmation or cancelling. Lift does the part
 * both tests share: it selects the building with a click, drags it three cells along X and leaves
 * it editable. Each test then ends the edit with a button and waits until EditableBuilding is null
 * before it compares places.
 */
using System.Numerics;
using Game.Gameboard;
using Shared.GameArea;

namespace ClientTests;

/// <summary>The player moves, turns and buys buildings with the mouse.</summary>
public sealed class PlacementTests
{
    /// <summary>
    /// Aims two units above the building's position, at its body and not at the ground around its
    /// foot.
    /// </summary>
    private static readonly Vector3 _wall = Vector3.UnitY * 2;
    private static readonly Vector3 _threeCells = Vector3.UnitX * 3 * GridExtensions.CellSize;

    [Fact]
    public void A_building_that_was_dragged_and_confirmed_stands_there_after_a_restart()
    {
        using var town = new TestTown();
        var storage = Find(town, "CoinStorage");
        var before = storage.UnitPosition;
        Lift(town, storage);
        town.Click("ConfirmBuildingButton");
        town.Until(() => town.View.EditableBuilding is null);

        Assert.Equal(new GridPosition(before.X + 3, before.Y), storage.UnitPosition);
        // The stored bounds must agree with those calculated anew from the place and rotation.
        Assert.Equal(storage.UnitBounds, storage.GetGridBounds(storage.UnitRotation));
        var after = storage.Transform.Position;
        town.Restart();
        // The restart builds the town again, so the building is looked up anew and compared with
        // the position noted before.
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
        // The turn is held by the interaction while editing, which is why cancelling can drop it.
        Assert.Equal(GridRotation.Rotate90, storage.Interaction.EditRotation);
        town.Click("CancelButton");
        town.Until(() => town.View.EditableBuilding is null);
        Assert.Equal(place, storage.Transform.Position);
        Assert.Equal(cells, storage.Interaction.EditGridBounds);
        // The old cells must be occupied again, or another building could be put on top.
        Assert.False(town.View.GridCells.IsAreaFree(cells));
    }

    private static BuildingObject Find(TestTown town, string name) => town.View.Buildings.First(b => b.Item.Name == name);

    /// <summary>Selects a building and drags it three cells aside.</summary>
    private static void Lift(TestTown town, BuildingObject building)
    {
        town.Click(building.Transform.Position + _wall);
        // The drag moves a building that is already selected, so a click that missed is caught
        // here.
        Assert.Same(building, town.View.SelectedBuilding);
        town.Run(seconds: 0.5);
        town.Drag(building.Transform.Position + _wall, building.Transform.Position + _wall + _threeCells);
        Assert.Same(building, town.View.EditableBuilding);
        town.Run(seconds: 0.2);
    }
}
