using Game.Gameboard;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Area;

namespace Moxa.Content.Playing;

/// <summary>
/// Tells which cells are on the paths and the square. No data lists these, but in the picture of the ground stones are reddish and grass is
/// green.
/// </summary>
public static class Paving
{
    /// <summary>
    /// The width of the land that the picture shows, in world units. The middle of the town is in the middle of the picture.
    /// </summary>
    private const float Width = 64;

    private static readonly Lazy<Texture> _ground =
        new(() => Texture.Decode("GroundPaint", File.ReadAllBytes(Path.Combine(ContentFolder.Path, "textures", "GroundPaint.png"))));

    public static bool IsPaved(GridCellsData grid, int x, int y)
    {
        // Check nine points of the cell, because a single reddish point could be a flower instead of a stone.
        ReadOnlySpan<float> parts = [0.2f, 0.5f, 0.8f];
        var stones = 0;
        foreach (var row in parts)
            foreach (var column in parts)
                if (IsReddish(x + grid.OffsetX + column, y + grid.OffsetY + row)) stones++;
        return stones > 4;
    }

    /// <summary>Whether the ground is reddish at a point. Its coordinates are counted in cells from the middle of the town.</summary>
    private static bool IsReddish(float x, float y)
    {
        var ground = _ground.Value;
        var (column, row) = (PixelAt(x, ground.Width), PixelAt(y, ground.Height));
        var pixel = (row * ground.Width + column) * 4;
        return ground.Pixels[pixel] > ground.Pixels[pixel + 1];
    }

    private static int PixelAt(float cells, int pixels) => (int)((cells * GridExtensions.CellSize / Width + 0.5f) * pixels);
}
