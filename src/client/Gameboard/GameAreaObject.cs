using System.Numerics;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

/// <summary>The town in the world.</summary>
public sealed class GameAreaObject : Component, IPointerClick
{
    private readonly Dictionary<long, BuildingObject> _buildings = [];
    private BuildingObject? _selected;

    public GameAreaState? GameArea { get; private set; }
    public IReadOnlyCollection<BuildingObject> Buildings => _buildings.Values;
    public bool HasDarkness => Object.InChildren<Mist>() is not null;
    private GridCells Cells => GameArea!.Area.GridCells;

    public void Setup(GameAreaState gameArea)
    {
        GameArea = gameArea;
        foreach (var building in gameArea.Buildings)
        {
            var view = World.Create(building.Item.Name, Object).Add(new BuildingObject(this, building));
            _buildings.Add(building.Id, view);
        }
    }

    /// <summary>The middle of some cells.</summary>
    public Vector3 GetWorldPosition(GridBounds bounds) =>
        (Cells.GridToWorld(bounds.Min) + Cells.GridToWorld(bounds.Max)) / 2 + Vector3.UnitY * Cells.GetCellHeight(bounds.Min.X, bounds.Min.Y);

    public void Select(BuildingObject building) => _selected = building;

    /// <summary>A click on the ground moves the selected building there.</summary>
    public void PointerClick(PointerEvent e)
    {
        if (_selected is not { } view) return;
        GameManager.Instance.StateProcessor.Update(new Building.Manipulate(view.Unit, Cells.WorldToGrid(e.Hit.Point), view.Unit.Rotation));
        view.Stand();
        _selected = null;
    }
}
