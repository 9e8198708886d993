using System.Numerics;

namespace Moxa.Desktop.Drawing;

/// <summary>The surface of a part, by the name of its material in the model's file. Most parts only have vertex colours.</summary>
internal enum Surface { Paint, Fur, Face }

/// <summary>A level of detail: a range in the index buffer of a part.</summary>
/// <param name="Error">The size of the largest detail that this level leaves out.</param>
internal readonly record struct Level(float Error, int First, int Count);

/// <summary>An uploaded submesh: a vertex array with its levels of detail, the finest first.</summary>
internal sealed class Part(uint vertexArray, params Level[] levels)
{
    public uint VertexArray { get; } = vertexArray;
    public IReadOnlyList<Level> Levels { get; } = levels;

    public Skin? Skin { get; init; }
    public Surface Surface { get; init; }
    public bool HasBones { get; init; }

    /// <summary>Whether the shader can leave out brush strokes, because the part has neither leaves nor running water.</summary>
    public bool IsPlain { get; init; }

    /// <summary>Whether to draw the part without culling, because its triangles are seen from both sides, as in blades of grass.</summary>
    public bool IsThin { get; init; }

    /// <summary>The simplest level of detail that leaves out nothing larger than this size.</summary>
    public int LevelFor(float size)
    {
        var level = levels.Length - 1;
        while (level > 0 && levels[level].Error > size) level--;
        return level;
    }
}

/// <summary>A bounding sphere, for frustum culling.</summary>
internal readonly record struct BoundingSphere(Vector3 Center, float Radius)
{
    public static BoundingSphere Around(Vector3 min, Vector3 max) => new((min + max) / 2, Vector3.Distance(min, max) / 2);

    public BoundingSphere At(in Matrix4x4 place)
    {
        // The scale is uniform, or nearly so: the longest axis is good enough.
        var scale = MathF.Sqrt(MathF.Max(place.X.AsVector3().LengthSquared(),
            MathF.Max(place.Y.AsVector3().LengthSquared(), place.Z.AsVector3().LengthSquared())));
        return new(Vector3.Transform(Center, place), Radius * scale);
    }
}
