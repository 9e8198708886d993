using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// Tells the graphics card how vertices are laid out. The library numbers them: position 0, texture 1, normal 2, colour 3.
/// </summary>
internal static class Vertices
{
    public static void Attribute(uint index, int parts, int type, int vertexSize, int offset)
    {
        Rlgl.EnableVertexAttribute(index);
        Rlgl.SetVertexAttribute(index, parts, type, type == Rlgl.UNSIGNED_BYTE, vertexSize, offset);
    }
}
