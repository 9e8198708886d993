/*
 * Turns a mesh's lists into a vertex array with two buffers, and keeps the upload in the mesh's
 * Handle for reuse. PartOf is the way in: it returns the kept part while the upload is there and
 * its version matches, and otherwise disposes it and uploads anew. Free releases the array and
 * both buffers.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;
using Mesh = Moxa.Engine.Drawing.Mesh;

namespace Moxa.Desktop.Drawing;

/// <summary>Uploads meshes that were made at run time.</summary>
internal sealed unsafe class MeshUpload : GpuResource
{
    private readonly int _version;
    private readonly uint _array, _vertices, _indices;

    private MeshUpload(Mesh mesh)
    {
        _version = mesh.Version;
        var vertices = new Vertex[mesh.Vertices.Count];
        // The positions set the count. Where another list is shorter, the vertex gets an upward
        // normal, zero coordinates or white.
        for (var i = 0; i < vertices.Length; i++)
            vertices[i] = new(mesh.Vertices[i], At(mesh.Normals, i, Vector3.UnitY), At(mesh.TextureCoordinates, i, default),
                At(mesh.TextureCoordinates2, i, default), Bytes(At(mesh.Colors, i, Moxa.Engine.Drawing.Color.White)));
        var indices = new ushort[mesh.Triangles.Count];
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)mesh.Triangles[i];

        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        fixed (Vertex* data = vertices) _vertices = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(Vertex), false);
        // The offsets repeat the layout of Vertex: 12 bytes each for position and normal, 8 for
        // each coordinate pair, so the colour starts at 12 + 12 + 8 + 8 = 40.
        Vertices.Attribute(0, 3, Rlgl.FLOAT, sizeof(Vertex), 0);
        Vertices.Attribute(1, 2, Rlgl.FLOAT, sizeof(Vertex), 24);
        Vertices.Attribute(2, 3, Rlgl.FLOAT, sizeof(Vertex), 12);
        Vertices.Attribute(3, 4, Rlgl.UNSIGNED_BYTE, sizeof(Vertex), 40);
        Vertices.Attribute(5, 2, Rlgl.FLOAT, sizeof(Vertex), 32);
        // The vertex array must still be bound here, because it records the index buffer.
        fixed (ushort* data = indices) _indices = Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
        Part = new(_array, new Level(0, 0, indices.Length));
    }

    private Part Part { get; }

    public static Part PartOf(Mesh mesh)
    {
        var known = mesh.Handle as MeshUpload;
        if (known is { IsThere: true } && known._version == mesh.Version) return known.Part;
        known?.Dispose();
        var fresh = new MeshUpload(mesh);
        mesh.Handle = fresh;
        return fresh.Part;
    }

    protected override void Free()
    {
        Rlgl.UnloadVertexArray(_array);
        Rlgl.UnloadVertexBuffer(_vertices);
        Rlgl.UnloadVertexBuffer(_indices);
    }

    private static T At<T>(List<T> list, int index, T otherwise) => index < list.Count ? list[index] : otherwise;

    /// <summary>
    /// Red lands in the lowest byte. Fractions are cut: 0.5 gives 127.5, stored as 127.
    /// </summary>
    private static uint Bytes(Moxa.Engine.Drawing.Color c) =>
        (uint)(c.R * 255) | (uint)(c.G * 255) << 8 | (uint)(c.B * 255) << 16 | (uint)(c.A * 255) << 24;

    [StructLayout(LayoutKind.Sequential)]
    private readonly record struct Vertex(Vector3 Position, Vector3 Normal, Vector2 TextureCoordinates, Vector2 TextureCoordinates2, uint Color);
}
