using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Space;
using Shared.GameArea;
using Shared.GameArea.Buildings;

namespace Game.Gameboard;

/// <summary>One building of the town in the world.</summary>
public sealed class BuildingObject(GameAreaObject town, Building unit) : Component, IPointerClick
{
    public Building Unit => unit;

    private GridBounds UnitBounds
    {
        get
        {
            var (x, y) = unit.Rotation.IsVertical ? (unit.SizeY, unit.SizeX) : (unit.SizeX, unit.SizeY);
            return new(unit.Position, new(unit.Position.X + x - 1, unit.Position.Y + y - 1));
        }
    }

    public void PointerClick(PointerEvent e) => town.Select(this);

    /// <summary>Puts the building where the rules have it.</summary>
    public void Stand()
    {
        Transform.LocalPosition = town.GetWorldPosition(UnitBounds) + Vector3.UnitY * 0.01f;
        Transform.LocalEuler = new(0, unit.Rotation.ToDegrees(), 0);
    }

    protected override void OnCreated()
    {
        Object.Layer = Layers.Number("Interactive");
        Object.Add(new ModelRenderer { Model = unit.State.CurrentUpgrade.ModelName });
        var size = new Vector3(unit.SizeX * GridExtensions.CellSize, 3, unit.SizeY * GridExtensions.CellSize);
        Object.Add(new BoxCollider { Size = size, Center = new(0, size.Y / 2, 0) });
        Stand();
    }
}
