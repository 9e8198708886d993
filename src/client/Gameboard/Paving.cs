using Moxa.Engine;
using Shared.GameArea;

namespace Game.Gameboard;

/// <summary>The paths and the square. Their cells are marked in content/scenes/Paving.txt, which is drawn like town.map.</summary>
public static class Paving
{
    private static readonly Lazy<string[]> _rows = new(() => File.ReadAllLines(Path.Combine(ContentFolder.Path, "scenes", "Paving.txt")));

    /// <summary>Whether any of these cells is paved.</summary>
    public static bool IsUnder(GridBounds cells) =>
        _rows.Value.Take(cells.Min.Y..(cells.Max.Y + 1)).Any(row => row.Take(cells.Min.X..(cells.Max.X + 1)).Contains('#'));
}
