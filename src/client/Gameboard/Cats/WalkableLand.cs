using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Navigation;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard.Cats;

/// <summary>Lets cats walk on all unlocked land, and around the plants of the <see cref="Scatter"/> on the same object.</summary>
public sealed class WalkableLand : LitLandListener
{
    /// <summary>
    /// The radii of the plants and things that cats walk round. A fir counts with its lowest branches, which hang as low as a cat's head.
    /// </summary>
    private static readonly Dictionary<string, float> _radii = new()
    {
        ["Tree"] = 0.35f, ["Fir"] = 1.25f, ["Blossom"] = 0.35f, ["Bush"] = 0.65f, ["Lamp"] = 0.2f, ["Rock"] = 0.5f,
    };

    private readonly List<SceneObject> _pieces = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        var plants = new List<(Vector3, float)>();
        foreach (var (model, place) in Object.Get<Scatter>()!.Read())
            if (_radii.TryGetValue(model, out var radius))
                plants.Add((Vector3.Transform(place.Translation, Transform.Matrix), radius * place.M22));
        Object.Add(new NavSoftObstacles { Circles = plants });
    }

    protected override void Rebuild()
    {
        foreach (var piece in _pieces) piece.Destroy();
        _pieces.Clear();
        var cells = Cells;
        var isTaken = new bool[cells.Data.Width, cells.Data.Height];
        for (var y = 0; y < cells.Data.Height; y++)
            for (var x = 0; x < cells.Data.Width; x++)
                if (IsFree(x, y)) LayPiece(Take(x, y));

        bool IsFree(int x, int y) => IsLand(x, y) && !isTaken[x, y];

        // Cats can also walk on the cells around the land for buildings: these have grass, and the cliff begins beyond them.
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
            var piece = World.Create("Land", Object);
            piece.Transform.Position = new(middle.X, 0, middle.Y);
            piece.Add(new NavGround { Size = size + new Vector2(GridExtensions.CellSize) });
            _pieces.Add(piece);
        }
    }
}
