using System.Numerics;
using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard;

/// <summary>The cells under a building that is moved, coloured as free or occupied, with arrows around them.</summary>
public sealed class GridHighlightMesh : Component
{
    private const float Gap = 0.02f;
    /// <summary>Half the width of an arrow's shaft, in cells. The arrow's head is twice as wide.</summary>
    private const float Half = 0.25f;

    private static readonly ShaderProperty _unoccupiedColorId = new("_UnoccupiedColor");
    private static readonly ShaderProperty _occupiedColorId = new("_OccupiedColor");

    private readonly Mesh _mesh = new();
    private BuildingSettings _settings = null!;
    private GridCells _grid = null!;
    private float _height;

    [SceneField] private MeshRenderer _renderer = null!;

    public void Init(BuildingSettings settings) => _settings = settings;

    public void Show() => _renderer.Enabled = true;
    public void Hide() => _renderer.Enabled = false;

    public void CreateMesh(GridCells grid, GridBounds area, bool showArrows)
    {
        _grid = grid;
        _height = _settings.GridOffsetY * 1.5f + grid.GetHeight(area.Min);
        _mesh.Clear();
        for (var y = area.Min.Y; y <= area.Max.Y; y++)
            for (var x = area.Min.X; x <= area.Max.X; x++)
                Add(grid.IsCellFree(x, y) ? Color.White : Color.Black,
                    new(x + Gap, y + Gap), new(x + Gap, y + 1 - Gap), new(x + 1 - Gap, y + 1 - Gap), new(x + 1 - Gap, y + Gap));
        if (showArrows) AddArrows(area);
        _mesh.RecalculateNormals();
        _mesh.Changed();
        _renderer.Mesh = _mesh;
    }

    /// <param name="normalizedTimer">How far the pulse is, from 0 to 1.</param>
    /// <param name="edit">Whether a building is being moved. Only then occupied cells have a colour of their own.</param>
    public void UpdateColors(float normalizedTimer, bool edit)
    {
        var free = Color.Lerp(_settings.UnoccupiedAnimationColor, _settings.UnoccupiedColor, normalizedTimer);
        var taken = edit ? Color.Lerp(_settings.OccupiedAnimationColor, _settings.OccupiedColor, normalizedTimer) : free;
        _renderer.Material.Set(_unoccupiedColorId, free);
        _renderer.Material.Set(_occupiedColorId, taken);
    }

    private void AddArrows(GridBounds area)
    {
        var color = _grid.IsAreaFree(area) ? Color.White : Color.Black;
        var middle = new Vector2(area.Min.X + area.Max.X + 1, area.Min.Y + area.Max.Y + 1) / 2;
        var toEdge = new Vector2(area.Max.X + 1 - area.Min.X, area.Max.Y + 1 - area.Min.Y) / 2;
        foreach (var ahead in (ReadOnlySpan<Vector2>)[-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX])
        {
            var aside = new Vector2(ahead.Y, -ahead.X);
            // The end of the shaft that is next to the building, a quarter of a cell away from it.
            var start = middle + ahead * (toEdge + new Vector2(Half));
            var neck = start + ahead * Half * 2;
            Add(color, start - aside * Half, neck - aside * Half, neck + aside * Half, start + aside * Half);
            Add(color, neck - aside * Half * 2, neck + ahead * Half * 2, neck + aside * Half * 2);
        }
    }

    /// <summary>Adds three or four corners, given in cells, which run clockwise as seen from above.</summary>
    private void Add(Color color, params ReadOnlySpan<Vector2> corners)
    {
        var first = _mesh.Vertices.Count;
        foreach (var corner in corners)
        {
            _mesh.Vertices.Add(_grid.GridToWorld(corner.X, corner.Y, _height));
            _mesh.Colors.Add(color);
        }
        _mesh.Triangles.AddRange([first, first + 1, first + 2]);
        if (corners.Length == 4) _mesh.Triangles.AddRange([first, first + 2, first + 3]);
    }
}
