using System.Numerics;
using Game.Assets;
using Game.Gameboard;
using Game.Managers;
using Shared.GameArea;

namespace Game.GameCamera;

/// <summary>Sets the bounds of the town's camera, so that it can look at all unlocked land, and at the ruins on locked land.</summary>
public sealed class TownBounds : LitLandListener
{
    protected override void Rebuild()
    {
        var places = new List<Vector3>();
        for (var y = 0; y < Cells.Data.Height; y++)
            for (var x = 0; x < Cells.Data.Width; x++)
                if (!Cells.IsCellLocked(x, y) && !Cells.IsCellUnusable(x, y)) places.Add(Cells.GridToWorld(new GridPosition(x, y)));
        foreach (var building in GameManager.GameArea.Buildings)
            places.Add(Cells.GridToWorld(building.Position.X + building.SizeX / 2f, building.Position.Y + building.SizeY / 2f));
        Object.Get<CameraSettings>()!.BoundsPolygon = PolygonAsset.Around(places.Select(place => new Vector2(place.X, place.Z)));
    }
}
