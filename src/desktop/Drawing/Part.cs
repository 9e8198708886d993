using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Moxa.Desktop.Drawing;

/// <summary>What a part of a model is made of, as its material is called in the model's file; most materials are just painted.</summary>
internal enum Surface { Paint, Fur, Face }

/// <summary>One surface on the graphics card, which can be drawn any number of times: so many indices from the first on.</summary>
internal sealed class Part(uint vertexArray, int first, int count)
{
    private Part? _coarse, _far;

    public uint VertexArray { get; } = vertexArray;
    public int First { get; } = first;
    public int Count { get; } = count;

    /// <summary>The same with fewer triangles, for shadows and for what is far away; itself if it has no such level of detail.</summary>
    [AllowNull]
    public Part Coarse { get => _coarse ?? this; init => _coarse = value; }

    /// <summary>The same for the distance from which one looks at the whole town; itself if it has no such level of detail.</summary>
    [AllowNull]
    public Part Far { get => _far ?? this; init => _far = value; }

    public Skin? Skin { get; init; }
    public Surface Surface { get; init; }
    public bool HasBones { get; init; }

    /// <summary>Made of single sheets, such as blades of grass, which are seen from both sides.</summary>
    public bool IsThin { get; init; }
}

/// <summary>A sphere around something, to know whether it can be seen.</summary>
internal readonly record struct BoundingSphere(Vector3 Center, float Radius)
{
    public static BoundingSphere Around(Vector3 min, Vector3 max) => new((min + max) / 2, Vector3.Distance(min, max) / 2);

    public BoundingSphere At(in Matrix4x4 place)
    {
        // All our things are scaled evenly, or nearly so: the longest axis is good enough.
        var scale = MathF.Sqrt(MathF.Max(place.X.AsVector3().LengthSquared(),
            MathF.Max(place.Y.AsVector3().LengthSquared(), place.Z.AsVector3().LengthSquared())));
        return new(Vector3.Transform(Center, place), Radius * scale);
    }
}
