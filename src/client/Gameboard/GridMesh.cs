/*
 * Draws a flat quad over each free cell of the grid and shows or hides them all, at once or with a
 * fade. Init comes first, since the settings give the height and colour; CreateMesh then builds
 * the quads as child objects, and ShowHighlight relies on the cells it stored. Show and Hide act
 * only when IsShowing changes, and pass through Change, which either switches the renderers
 * directly or runs Fade. The renderers share one material, so a single tint fades the whole grid.
 */
using System.Numerics;
using Game.Assets;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea;
using Shared.GameArea.Area;

namespace Game.Gameboard;

/// <summary>Shows which cells of the town are free, while a building is moved.</summary>
public sealed class GridMesh : Component
{
    /// <summary>Seconds in which the grid fades in or out.</summary>
    public const float AnimationTime = 1;

    private static readonly ShaderProperty _colorParam = new("_Tint");

    private readonly List<MeshRenderer> _renderers = [];
    private BuildingSettings _settings = null!;
    private Routine? _fade;

    [SceneField] public GridHighlightMesh Highlight { get; private set; } = null!;
    [SceneField] private Material _gridMaterial = null!;

    public GridCells GridCells { get; private set; } = null!;
    public bool IsShowing { get; private set; }

    public void Init(BuildingSettings settings)
    {
        _settings = settings;
        Highlight.Init(settings);
    }

    /// <summary>Draws all free cells anew.</summary>
    /// <param name="alwaysFreeBounds">The cells of the building that is moved: it may stay where it was.</param>
    public void CreateMesh(GridCells gridCells, GridBounds? alwaysFreeBounds = null)
    {
        foreach (var renderer in _renderers) renderer.Object.Destroy();
        _renderers.Clear();
        GridCells = gridCells;
        var mesh = new Mesh();
        for (var y = 0; y < gridCells.Data.Height; y++)
            for (var x = 0; x < gridCells.Data.Width; x++)
            {
                // Without bounds the comparison with true fails on null, so only free cells are
                // drawn.
                if (!gridCells.IsCellFree(x, y) && alwaysFreeBounds?.Contains(x, y) != true) continue;
                if (mesh.Vertices.Count > Mesh.MaxVertices - 4)
                {
                    Add(mesh);
                    mesh = new();
                }
                AddCell(mesh, x, y);
            }
        Add(mesh);
    }

    public void Show(bool animate)
    {
        if (IsShowing) return;
        IsShowing = true;
        Change(animate);
    }

    public void Hide(bool animate)
    {
        if (!IsShowing) return;
        // Set before Change, which reads it to choose the direction.
        IsShowing = false;
        Change(animate);
        HideHighlight();
    }

    /// <summary>Marks the cells under a building.</summary>
    public void ShowHighlight(GridBounds area, bool showArrows)
    {
        Highlight.CreateMesh(GridCells, area, showArrows);
        Highlight.Show();
    }

    public void HideHighlight() => Highlight.Hide();

    private void AddCell(Mesh mesh, int x, int y)
    {
        var first = mesh.Vertices.Count;
        // One height for all four corners keeps each cell level, even where its neighbours lie
        // higher or lower.
        var height = _settings.GridOffsetY + GridCells.GetCellHeight(x, y);
        foreach (var (right, far) in (ReadOnlySpan<(int, int)>)[(0, 0), (0, 1), (1, 1), (1, 0)])
        {
            mesh.Vertices.Add(GridCells.GridToWorld(x + right, y + far, height));
            // The texture covers two by two cells.
            mesh.TextureCoordinates.Add(new Vector2(x % 2 + right, y % 2 + far) / 2);
        }
        mesh.Triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    private void Add(Mesh mesh)
    {
        mesh.RecalculateNormals();
        mesh.Changed();
        var part = World.Create("SubMesh", Object);
        // Taking Enabled from IsShowing keeps the grid visible when it is rebuilt while shown.
        _renderers.Add(
            part.Add(new MeshRenderer { Mesh = mesh, SharedMaterial = _gridMaterial, CastsShadow = false, Enabled = IsShowing }));
    }

    private void Change(bool animate)
    {
        // Two running fades would both write the shared tint, and the older one could switch the
        // renderers back at its end.
        _fade?.Stop();
        if (animate) _fade = Run(Fade(IsShowing));
        else
        {
            // Restores the full alpha, which an earlier fade-out leaves at 0.
            _gridMaterial.Set(_colorParam, _settings.GridColor);
            foreach (var renderer in _renderers) renderer.Enabled = IsShowing;
        }
    }

    private IEnumerator<Wait> Fade(bool show)
    {
        // Needed for fading in; when fading out, the renderers stay on until the alpha has reached
        // 0.
        foreach (var renderer in _renderers) renderer.Enabled = true;
        var color = _settings.GridColor;
        for (var time = 0f; time < AnimationTime; time += World.Clock.Delta)
        {
            var part = time / AnimationTime;
            // With a grid alpha of 0.8, after a quarter of the time this gives 0.2 when showing
            // and 0.6 when hiding.
            _gridMaterial.Set(_colorParam, color.WithAlpha(color.A * (show ? part : 1 - part)));
            yield return Wait.Frame;
        }
        // The loop ends without drawing the full part of 1, so the exact final alpha is set here.
        _gridMaterial.Set(_colorParam, color.WithAlpha(show ? color.A : 0));
        foreach (var renderer in _renderers) renderer.Enabled = show;
    }
}
