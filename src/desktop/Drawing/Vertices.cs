using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// Describes the layout of vertex buffers. The library numbers the attributes: position 0, texture coordinates 1, normal 2, colour 3.
/// </summary>
internal static class Vertices
{
    public static void Attribute(uint index, int parts, int type, int vertexSize, int offset)
    {
        Rlgl.EnableVertexAttribute(index);
        Rlgl.SetVertexAttribute(index, parts, type, type == Rlgl.UNSIGNED_BYTE, vertexSize, offset);
    }
}
