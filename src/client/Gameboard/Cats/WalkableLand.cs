using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard.Cats;

/// <summary>Builds the navigation ground: all unlocked land without its trees.</summary>
public sealed class WalkableLand : LitLand
{
    /// <summary>The widths of obstacles. A fir counts with its lowest branches, which hang as low as a cat's head.</summary>
    private static readonly Dictionary<string, float> _widths = new()
    {
        ["Tree"] = 0.7f, ["Fir"] = 2.5f, ["Blossom"] = 0.7f, ["Bush"] = 1.3f, ["Lamp"] = 0.4f, ["Rock"] = 1,
    };

    private readonly List<SceneObject> _pieces = [];

    protected override void Lay()
    {
        foreach (var piece in _pieces) piece.Destroy();
        _pieces.Clear();
        var cells = Cells;
        var isTaken = new bool[cells.Data.Width, cells.Data.Height];
        for (var y = 0; y < cells.Data.Height; y++)
            for (var x = 0; x < cells.Data.Width; x++)
                if (IsFree(x, y)) LayPiece(Take(x, y));
        foreach (var scatter in World.Active<Scatter>())
            foreach (var (model, place) in scatter.Read())
                if (_widths.TryGetValue(model, out var width)) PlaceObstacle(model, place * scatter.Transform.Matrix, width);

        bool IsFree(int x, int y) => IsLand(x, y) && !isTaken[x, y];

        // Cats can also walk on the cells next to the last places for buildings: there is still grass, and then the cliff.
        bool IsLand(int x, int y) =>
            HasOnly(x, y, CellState.Unusable) && Enumerable.Range(0, 9).Any(i => HasOnly(x + i / 3 - 1, y + i % 3 - 1, CellState.None));

        bool HasOnly(int x, int y, CellState state) => (cells.GetCellState(x, y) & ~(state | CellState.Occupied)) == 0;

        // The rectangle from this cell that is as wide as possible, and then as deep as possible.
        GridBounds Take(int x, int y)
        {
            var (right, bottom) = (x, y);
            while (IsFree(right + 1, y)) right++;
            while (Enumerable.Range(x, right - x + 1).All(column => IsFree(column, bottom + 1))) bottom++;
            for (var row = y; row <= bottom; row++) for (var column = x; column <= right; column++) isTaken[column, row] = true;
            return new(new(x, y), new(right, bottom));
        }

        void LayPiece(GridBounds bounds)
        {
            var (corner, size) = cells.GridToWorld(bounds);
            var middle = corner + size / 2;
            Add("Land", new(middle.X, 0, middle.Y)).Add(new NavGround { Size = size + new Vector2(GridExtensions.CellSize) });
        }

        void PlaceObstacle(string name, Matrix4x4 place, float width)
        {
            var cell = cells.WorldToGrid(place.Translation);
            if (!IsLand(cell.X, cell.Y)) return;
            var thing = Add(name, place.Translation);
            var scale = new Vector3(place.M11, place.M12, place.M13).Length();
            thing.Add(new BoxCollider { Size = new Vector3(width) * scale, Enabled = false });
            thing.Add<NavObstacle>();
        }
    }

    private SceneObject Add(string name, Vector3 place)
    {
        var piece = World.Create(name, Object);
        piece.Transform.Position = place;
        _pieces.Add(piece);
        return piece;
    }
}
