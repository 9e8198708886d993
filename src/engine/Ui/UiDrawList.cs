using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>
/// A corner of a triangle: where it lies in the window (pixels, origin lower left), and its place in the texture from 0 to 1.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct UiVertex(Vector2 Position, Vector2 Texture, uint Color);

/// <summary>
/// The triangles of one draw call. Without a texture they have plain colours, and without a material they are painted in the usual way. The
/// clip is in pixels from the lower left.
/// </summary>
public readonly record struct UiBatch(Texture? Texture, Material? Material, Rect Clip, int FirstIndex, int IndexCount);

/// <summary>
/// What the canvases look like in one frame, ready for the graphics card: triangles in painting order, colours multiplied by
/// their alpha (blend one, one minus source alpha). It is refilled every frame and keeps its memory.
/// </summary>
public sealed class UiDrawList
{
    // Indices are 16 bits wide, as the graphics library has them.
    private const int MaxVertices = ushort.MaxValue;

    private UiVertex[] _vertices = new UiVertex[4096];
    private ushort[] _indices = new ushort[6144];
    private readonly List<UiBatch> _batches = [];
    private int _vertexCount;
    private int _indexCount;
    private Texture? _texture;
    private Material? _material;
    private Rect _clip;

    public ReadOnlySpan<UiVertex> Vertices => _vertices.AsSpan(0, _vertexCount);
    public ReadOnlySpan<ushort> Indices => _indices.AsSpan(0, _indexCount);
    public ReadOnlySpan<UiBatch> Batches => CollectionsMarshal.AsSpan(_batches);

    public void Clear()
    {
        _batches.Clear();
        (_vertexCount, _indexCount) = (0, 0);
    }

    /// <summary>Sets what the following triangles are painted with.</summary>
    public void Use(Texture? texture, Material? material, Rect clip) => (_texture, _material, _clip) = (texture, material, clip);

    /// <summary>Adds a four-sided piece: lower left, upper left, upper right, lower right.</summary>
    public void Quad(UiVertex a, UiVertex b, UiVertex c, UiVertex d)
    {
        // Skip what lies outside the clip: a long list has thousands of such pieces.
        var (min, max) = (Vector2.Min(Vector2.Min(a.Position, b.Position), Vector2.Min(c.Position, d.Position)),
            Vector2.Max(Vector2.Max(a.Position, b.Position), Vector2.Max(c.Position, d.Position)));
        if (!_clip.Overlaps(new(min, max)) || !Reserve(4, 6)) return;
        var first = _vertexCount;
        _vertices[first] = a;
        _vertices[first + 1] = b;
        _vertices[first + 2] = c;
        _vertices[first + 3] = d;
        _vertexCount += 4;
        Triangle(first, first + 1, first + 2);
        Triangle(first, first + 2, first + 3);
    }

    private void Triangle(int a, int b, int c)
    {
        _indices[_indexCount] = (ushort)a;
        _indices[_indexCount + 1] = (ushort)b;
        _indices[_indexCount + 2] = (ushort)c;
        _indexCount += 3;
        if (_batches.Count > 0 && _batches[^1] is var last && last.Texture == _texture && last.Material == _material && last.Clip == _clip)
            _batches[^1] = last with { IndexCount = last.IndexCount + 3 };
        else
            _batches.Add(new(_texture, _material, _clip, _indexCount - 3, 3));
    }

    // When the list is full, further pieces are left out. A screen needs only a tenth of this room.
    private bool Reserve(int vertices, int indices)
    {
        if (_vertexCount + vertices > MaxVertices) return false;
        if (_vertexCount + vertices > _vertices.Length) Array.Resize(ref _vertices, Math.Min(_vertices.Length * 2, MaxVertices));
        if (_indexCount + indices > _indices.Length) Array.Resize(ref _indices, _indices.Length * 2);
        return true;
    }
}
