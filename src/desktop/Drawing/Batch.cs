using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The same part in the same material, at all the places where this picture shows it.</summary>
internal sealed class Batch(Part part, Material material, Figure? figure)
{
    private Matrix4x4[] _places = new Matrix4x4[4];

    public Part Part { get; } = part;
    public Material Material { get; } = material;

    /// <summary>Whose bones move it; a part with bones is drawn for each figure by itself.</summary>
    public Figure? Figure { get; } = figure;

    /// <summary>Batches with a lower number are drawn first. Faces have soft edges, through which one has to see the fur.</summary>
    public int Turn { get; } = material.Shader.Queue * 2 + (part.Surface == Surface.Face ? 1 : 0);

    public int Count { get; private set; }
    public ReadOnlySpan<Matrix4x4> Places => _places.AsSpan(0, Count);

    /// <summary>Whether the scenery draws it. One that nobody has seen for long is left out until somebody does.</summary>
    public bool IsListed { get; set; }

    /// <summary>The picture it was last seen in.</summary>
    public long LastPass { get; private set; }

    public void Add(in Matrix4x4 place, long pass)
    {
        if (pass != LastPass) (LastPass, Count) = (pass, 0);
        if (Count == _places.Length) Array.Resize(ref _places, Count * 2);
        _places[Count++] = place;
    }
}
