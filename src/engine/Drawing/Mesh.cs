using System.Numerics;

namespace Moxa.Engine.Drawing;

/// <summary>
/// A surface made while the game runs. Triangles are seen from the side on which their corners run clockwise.
/// Fill the lists, then call <see cref="Changed"/>.
/// </summary>
public sealed class Mesh
{
    /// <summary>Indices are 16 bits wide.</summary>
    public const int MaxVertices = ushort.MaxValue;

    public List<Vector3> Vertices { get; } = [];
    public List<Vector2> TextureCoordinates { get; } = [];
    /// <summary>In x: how far each vertex follows the wind, from 0 to 1. Without these values, the mesh stands still.</summary>
    public List<Vector2> TextureCoordinates2 { get; } = [];
    public List<Color> Colors { get; } = [];
    public List<int> Triangles { get; } = [];

    /// <summary>One for each vertex; <see cref="RecalculateNormals"/> derives them from the triangles.</summary>
    public List<Vector3> Normals { get; } = [];

    public Vector3 Min { get; private set; }
    public Vector3 Max { get; private set; }

    public int Version { get; private set; }
    public object? Handle { get; set; }

    /// <summary>A level rectangle with its middle at the origin, seen from above.</summary>
    public static Mesh Level(Vector2 size)
    {
        var (x, z) = (size.X / 2, size.Y / 2);
        var mesh = new Mesh();
        mesh.Vertices.AddRange([new(-x, 0, -z), new(-x, 0, z), new(x, 0, z), new(x, 0, -z)]);
        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        mesh.RecalculateNormals();
        mesh.Changed();
        return mesh;
    }

    public void Clear()
    {
        Vertices.Clear();
        TextureCoordinates.Clear();
        TextureCoordinates2.Clear();
        Colors.Clear();
        Triangles.Clear();
        Normals.Clear();
    }

    /// <summary>Computes smooth normals: a vertex gets the average direction of the triangles that share it.</summary>
    public void RecalculateNormals()
    {
        Normals.Clear();
        for (var i = 0; i < Vertices.Count; i++) Normals.Add(Vector3.Zero);
        for (var i = 0; i + 2 < Triangles.Count; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var normal = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
            Normals[a] += normal;
            Normals[b] += normal;
            Normals[c] += normal;
        }
        for (var i = 0; i < Normals.Count; i++)
            Normals[i] = Normals[i].LengthSquared() > 0 ? Vector3.Normalize(Normals[i]) : Vector3.UnitY;
    }

    /// <summary>Makes changes to the lists visible. To be called after every change.</summary>
    public void Changed()
    {
        if (Vertices.Count > MaxVertices)
            throw new InvalidOperationException($"A mesh has at most {MaxVertices} vertices, not {Vertices.Count}.");
        (Min, Max) = (Vertices.Count > 0 ? Vertices[0] : default, Vertices.Count > 0 ? Vertices[0] : default);
        foreach (var vertex in Vertices) (Min, Max) = (Vector3.Min(Min, vertex), Vector3.Max(Max, vertex));
        Version++;
    }
}
