using Game.Gameboard;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Area;

namespace Moxa.Content.Playing;

/// <summary>The paths and the square. Only the picture of the ground knows them: stones are reddish there, and grass is green.</summary>
public static class Paving
{
    /// <summary>The picture shows so much of the world from above, the middle in its middle.</summary>
    private const float Width = 64;

    private static readonly Lazy<Texture> _ground =
        new(() => Texture.Decode("GroundPaint", File.ReadAllBytes(Path.Combine(ContentFolder.Path, "textures", "GroundPaint.png"))));

    public static bool IsPaved(GridCellsData grid, int x, int y)
    {
        var stones = 0;
        // A look at nine spots, for a flower is red, too.
        for (var i = 0; i < 9; i++)
            if (IsReddish((x + grid.OffsetX + 0.2f + i % 3 * 0.3f) * GridExtensions.CellSize, (y + grid.OffsetY + 0.2f + i / 3 * 0.3f) * GridExtensions.CellSize)) stones++;
        return stones > 4;
    }

    private static bool IsReddish(float worldX, float worldZ)
    {
        var ground = _ground.Value;
        var (column, row) = ((int)((worldX / Width + 0.5f) * ground.Width), (int)((worldZ / Width + 0.5f) * ground.Height));
        var pixel = (row * ground.Width + column) * 4;
        return ground.Pixels[pixel] > ground.Pixels[pixel + 1];
    }
}
