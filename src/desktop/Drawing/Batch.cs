using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>All instances of one part in one material that a pass draws, in one call.</summary>
internal sealed class Batch(Part part, Material material, Figure? figure)
{
    private Matrix4x4[] _places = new Matrix4x4[4];

    public Part Part { get; } = part;
    public Material Material { get; } = material;

    /// <summary>The figure whose bones move it. A part with bones has a batch for each figure.</summary>
    public Figure? Figure { get; } = figure;

    /// <summary>The place in the order of drawing, lower ones first. Faces have soft edges, which blend with the fur below them.</summary>
    public int Turn { get; } = material.Shader.Queue * 2 + (part.Surface == Surface.Face ? 1 : 0);

    public int Count { get; private set; }
    public ReadOnlySpan<Matrix4x4> Places => _places.AsSpan(0, Count);

    /// <summary>Whether it is in the scenery's list. A batch that no pass has drawn for long is taken out until one does.</summary>
    public bool IsListed { get; set; }

    /// <summary>The last pass that it had instances in.</summary>
    public long LastPass { get; private set; }

    public void Add(in Matrix4x4 place, long pass)
    {
        if (pass != LastPass) (LastPass, Count) = (pass, 0);
        if (Count == _places.Length) Array.Resize(ref _places, Count * 2);
        _places[Count++] = place;
    }
}
