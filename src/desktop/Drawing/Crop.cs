/*
 * Keeps the world matrices of one renderer's instances, grouped by model, and puts the visible
 * ones into the scenery's batches. The Of methods work out the matrices once, so Fits tells
 * whether the material and the transform they rest on still hold. MakeRoom sets the flags that
 * AddTo reads, and so decides which places later passes leave out.
 */
using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Many small things that one renderer spread over the land.</summary>
internal sealed class Crop : Costume
{
    // Grass is too small for a shadow that anybody would miss.
    private const float SmallestCaster = 0.45f;

    private readonly Renderer _renderer;
    private readonly Material _material;
    private readonly Matrix4x4 _ground;
    private readonly Kind[] _kinds;

    private Crop(Scenery scenery, Renderer renderer, IEnumerable<Kind> kinds) : base(scenery)
    {
        (_renderer, _material, _ground) = (renderer, renderer.SharedMaterial, renderer.Transform.Matrix);
        _kinds = [.. kinds];
    }

    public static Crop Of(Scenery scenery, Mist mist) => new(scenery, mist, [new(scenery.ModelOf("Mist"), Puffs.Of(mist))]);

    public static Crop Of(Scenery scenery, Scatter scatter)
    {
        var ground = scatter.Transform.Matrix;
        // Row vectors meet the leftmost matrix first: the instance's own place, then the mirror,
        // then the renderer's transform.
        return new(scenery, scatter, scatter.Read().GroupBy(t => t.Model)
            .Select(k => new Kind(scenery.ModelOf(k.Key), [.. k.Select(t => t.Place * Model.Mirror * ground)])));
    }

    public override int ShadowHash => HashCode.Combine(_renderer.Id, _ground);

    public override bool Fits() => _renderer.SharedMaterial == _material && _renderer.Transform.Matrix == _ground;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        foreach (var kind in _kinds)
        {
            // A radius of 0.4 is left out of every pass but Cast.All, while exactly 0.45 stays in.
            // The scale of the places doesn't count.
            if (cast != Cast.All && kind.Model.Ball.Radius < SmallestCaster) continue;
            foreach (var part in kind.Model.Parts)
            {
                var batch = Scenery.BatchOf(part, _material, null);
                for (var i = 0; i < kind.Places.Length; i++)
                    if (!kind.IsHidden[i] && frustum.Sees(kind.Model.Ball.At(kind.Places[i]))) batch.Add(kind.Places[i], Scenery.Pass);
            }
        }
    }

    public override void MakeRoom(LandMap land)
    {
        // Mist keeps all its places. For a Scatter each flag is written anew, so a place shows
        // again once nothing is built at its origin.
        if (_renderer is not Scatter) return;
        foreach (var kind in _kinds)
            for (var i = 0; i < kind.Places.Length; i++) kind.IsHidden[i] = land.IsBuilt(kind.Places[i].Translation);
    }

    /// <summary>One model at all its places, each of which may be hidden.</summary>
    public sealed class Kind(Model model, Matrix4x4[] places)
    {
        public Model Model { get; } = model;
        public Matrix4x4[] Places { get; } = places;
        public bool[] IsHidden { get; } = new bool[places.Length];
    }
}
