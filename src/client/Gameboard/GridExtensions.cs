using System.Numerics;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard;

/// <summary>Where the cells of the town's grid lie in the world.</summary>
public static class GridExtensions
{
    public const float CellSize = 1.2f;

    extension(GridCells cells)
    {
        public float GridSpaceX(float x) => x / CellSize - cells.Data.OffsetX;
        public float GridSpaceY(float z) => z / CellSize - cells.Data.OffsetY;

        public GridPosition WorldToGrid(Vector3 point) =>
            new((int)MathF.Floor(cells.GridSpaceX(point.X)), (int)MathF.Floor(cells.GridSpaceY(point.Z)));

        /// <summary>The middle of a cell, on the ground.</summary>
        public Vector3 GridToWorld(GridPosition cell) =>
            new((cell.X + cells.Data.OffsetX + 0.5f) * CellSize, 0, (cell.Y + cells.Data.OffsetY + 0.5f) * CellSize);
    }
}
