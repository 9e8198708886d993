using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Moxa.Desktop.Drawing;

/// <summary>The surface of a part, by the name of its material in the model's file. Most parts only have vertex colours.</summary>
internal enum Surface { Paint, Fur, Face }

/// <summary>An uploaded submesh: a vertex array, and a range of its indices.</summary>
internal sealed class Part(uint vertexArray, int first, int count)
{
    private Part? _coarse, _far;

    public uint VertexArray { get; } = vertexArray;
    public int First { get; } = first;
    public int Count { get; } = count;

    /// <summary>The level of detail for shadows and for far away; itself if there is none.</summary>
    [AllowNull]
    public Part Coarse { get => _coarse ?? this; init => _coarse = value; }

    /// <summary>The level of detail for a view of the whole town; itself if there is none.</summary>
    [AllowNull]
    public Part Far { get => _far ?? this; init => _far = value; }

    public Skin? Skin { get; init; }
    public Surface Surface { get; init; }
    public bool HasBones { get; init; }

    /// <summary>It is drawn without culling: its triangles are seen from both sides, as in blades of grass.</summary>
    public bool IsThin { get; init; }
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
