/*
 * Holds one vertex array with its two buffers on the graphics card: Upload fills them, replacing
 * them first when either is too small, and has to come before Draw.
 */
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Vertex and index buffers for triangles that change in every frame. They grow as needed, and are reused.</summary>
internal sealed unsafe class DynamicTriangles<T>(Action describe) where T : unmanaged
{
    private uint _array, _vertices, _indices;
    private int _vertexRoom, _indexRoom;

    public void Upload(ReadOnlySpan<T> vertices, ReadOnlySpan<ushort> indices)
    {
        if (vertices.Length > _vertexRoom || indices.Length > _indexRoom) Grow(vertices.Length, indices.Length);
        fixed (T* data = vertices) Rlgl.UpdateVertexBuffer(_vertices, data, vertices.Length * sizeof(T), 0);
        fixed (ushort* data = indices) Rlgl.UpdateVertexBufferElements(_indices, data, indices.Length * sizeof(ushort), 0);
    }

    public void Draw(int firstIndex, int count)
    {
        // The array stays bound afterwards, so the caller has to unbind it.
        Rlgl.EnableVertexArray(_array);
        Rlgl.DrawVertexArrayElements(firstIndex, count, null);
    }

    /// <summary>
    /// Replaces both buffers even if only one is too small. Their contents are lost, which is fine
    /// as Upload writes both right after. Doubling saves later calls: 1500 vertices make room for
    /// 3000, and 100 for 1024.
    /// </summary>
    private void Grow(int vertices, int indices)
    {
        if (_array != 0)
        {
            Rlgl.UnloadVertexArray(_array);
            Rlgl.UnloadVertexBuffer(_vertices);
            Rlgl.UnloadVertexBuffer(_indices);
        }
        (_vertexRoom, _indexRoom) = (Math.Max(vertices * 2, 1024), Math.Max(indices * 2, 1024));
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _vertices = Rlgl.LoadVertexBuffer(null, _vertexRoom * sizeof(T), true);
        // The attributes are recorded in the bound array for the vertex buffer bound at this
        // moment, so this has to follow the load above.
        describe();
        _indices = Rlgl.LoadVertexBufferElement(null, _indexRoom * sizeof(ushort), true);
        Rlgl.DisableVertexArray();
    }
}
