using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>All instances of a part with the same material in a pass. Each level of detail among them takes one draw call.</summary>
internal sealed class Batch(Part part, Material material, Figure? figure)
{
    // The transforms of the instances, for each level of detail.
    private readonly Matrix4x4[][] _places = [.. part.Levels.Select(_ => new Matrix4x4[1])];
    private readonly int[] _counts = new int[part.Levels.Count];

    public Part Part { get; } = part;
    public Material Material { get; } = material;

    /// <summary>The figure whose bones move the part. Null for a part without bones; any other part has a batch for each figure.</summary>
    public Figure? Figure { get; } = figure;

    /// <summary>The place in the order of drawing, lowest first. Faces come after the fur, with which their soft edges blend.</summary>
    public int Turn { get; } = material.Queue * 2 + (part.Surface == Surface.Face ? 1 : 0);

    /// <summary>
    /// The sort key: <see cref="Turn"/> first. Of the batches with the same turn, those with the same shader program follow one another,
    /// because changing the program takes time.
    /// </summary>
    public (int, bool, bool) Order => (Turn, IsInLight, Part.IsPlain);

    /// <summary>Whether all instances of the batch are outside the darkness.</summary>
    public bool IsInLight { get; private init; }

    /// <summary>The batch for those instances of the same part that are outside the darkness.</summary>
    public Batch InLight => field ??= new(Part, Material, Figure) { IsInLight = true };

    /// <summary>
    /// Whether the batch is in <see cref="Scenery.Batches"/>. A batch that wasn't drawn for long is
    /// removed, and added again with its next instance.
    /// </summary>
    public bool IsListed { get; set; }

    /// <summary>The last pass in which the batch had instances.</summary>
    public long LastPass { get; private set; }

    public ReadOnlySpan<Matrix4x4> PlacesAt(int level) => _places[level].AsSpan(0, _counts[level]);

    public void Add(in Matrix4x4 place, int level, long pass)
    {
        if (pass != LastPass) Array.Clear(_counts);
        LastPass = pass;
        ref var places = ref _places[level];
        ref var count = ref _counts[level];
        if (count == places.Length) Array.Resize(ref places, count * 2);
        places[count++] = place;
    }
}
