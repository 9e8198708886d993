/*
 * Builds a wall of unit squares in the x-y plane and lets each square's picture be changed on its
 * own. Setup must run first: it fills the meshes and records for each square which mesh holds it
 * and at which vertex. SetUV uses that record to write texture coordinates, and UpdateMeshUVS then
 * reports the meshes as changed, so many squares can be set before one update.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.Gameboard;

/// <summary>An upright field of squares, each of which shows a picture of its own. For tools: the town has no use for it.</summary>
public sealed class GridEditorMesh : Component
{
    private readonly List<Mesh> _meshes = [];
    /// <summary>
    /// Row by row: with a width of 10, square (3, 2) is at index 2 * 10 + 3 = 23.
    /// </summary>
    private (Mesh Mesh, int First)[] _cells = [];
    private int _width;

    [SceneField] private Material _material = null!;

    public void Setup(int width, int height)
    {
        (_width, _cells) = (width, new (Mesh, int)[width * height]);
        _meshes.Clear();
        var mesh = new Mesh();
        for (var y = 0; y < height; y++)
            for (var x = 0; x < width; x++)
            {
                // A square needs four vertices and must not be split, because its record names one
                // mesh and one first vertex.
                if (mesh.Vertices.Count > Mesh.MaxVertices - 4)
                {
                    Add(mesh);
                    mesh = new();
                }
                var first = mesh.Vertices.Count;
                _cells[y * width + x] = (mesh, first);
                mesh.Vertices.AddRange([new(x, y, 0), new(x + 1, y, 0), new(x + 1, y + 1, 0), new(x, y + 1, 0)]);
                mesh.TextureCoordinates.AddRange([default, default, default, default]);
                mesh.Triangles.AddRange([first, first + 3, first + 1, first + 1, first + 3, first + 2]);
            }
        Add(mesh);
    }

    /// <summary>Gives a square its picture, which is shown after the next <see cref="UpdateMeshUVS"/>.</summary>
    public void SetUV(int x, int y, Sprite sprite)
    {
        var (mesh, first) = _cells[y * _width + x];
        // Same order as the vertices in Setup, or the picture would appear turned or mirrored.
        ReadOnlySpan<Vector2> corners = [Vector2.Zero, sprite.Size with { Y = 0 }, sprite.Size, sprite.Size with { X = 0 }];
        for (var i = 0; i < corners.Length; i++) mesh.TextureCoordinates[first + i] = sprite.TexturePoint(corners[i]);
    }

    public void UpdateMeshUVS()
    {
        foreach (var mesh in _meshes) mesh.Changed();
    }

    private void Add(Mesh mesh)
    {
        mesh.RecalculateNormals();
        mesh.Changed();
        _meshes.Add(mesh);
        World.Create("SubMesh", Object).Add(new MeshRenderer { Mesh = mesh, SharedMaterial = _material });
    }
}
