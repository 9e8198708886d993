using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The instances that one renderer has scattered over the land. Each can be hidden.</summary>
internal abstract class InstancedScatter : RendererState
{
    // Models with a smaller bounding sphere, such as grass, cast no shadow.
    protected const float SmallestCaster = 0.45f;

    private readonly Renderer _renderer;
    private readonly Material _material;
    private readonly Matrix4x4 _ground;

    protected InstancedScatter(Scenery scenery, Renderer renderer) : base(scenery) =>
        (_renderer, _material, _ground) = (renderer, renderer.SharedMaterial, renderer.Transform.Matrix);

    protected List<Kind> Kinds { get; } = [];

    public override int ShadowHash => HashCode.Combine(_renderer.Id, _ground);

    public override bool IsCurrent() => _renderer.SharedMaterial == _material && _renderer.Transform.Matrix == _ground;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        foreach (var kind in Kinds)
        {
            if (cast != Cast.All && kind.Model.Bounds.Radius < SmallestCaster) continue;
            foreach (var part in kind.Model.Parts)
            {
                var batch = Scenery.BatchOf(part, _material, null);
                for (var i = 0; i < kind.Places.Length; i++)
                {
                    if (kind.IsHidden[i]) continue;
                    var bounds = kind.Model.Bounds.At(kind.Places[i]);
                    if (!frustum.Sees(bounds)) continue;
                    var unseen = Scenery.Unseen(frustum.PixelAt(bounds), kind.Model, bounds);
                    Scenery.Show(batch, kind.Places[i], bounds, part.LevelFor(unseen));
                }
            }
        }
    }

    /// <summary>One model with the transforms of its instances.</summary>
    protected sealed class Kind(Model model, Matrix4x4[] places)
    {
        public Model Model { get; } = model;
        public Matrix4x4[] Places { get; } = places;
        public bool[] IsHidden { get; } = new bool[places.Length];
    }
}

/// <summary>Grass, flowers and stones, which are hidden where buildings stand.</summary>
internal sealed class Plants : InstancedScatter
{
    public Plants(Scenery scenery, Scatter scatter) : base(scenery, scatter)
    {
        var ground = scatter.Transform.Matrix;
        foreach (var kind in scatter.Read().GroupBy(t => t.Model))
            Kinds.Add(new(scenery.ModelOf(kind.Key), [.. kind.Select(t => t.Place * ground)]));
    }

    public override void MarkFeet(LandMap land)
    {
        foreach (var kind in Kinds)
            if (kind.Model.Bounds.Radius >= SmallestCaster && !kind.Model.Foot.IsEmpty)
                foreach (var place in kind.Places) land.AddFoot(kind.Model.Foot, place, isBuilding: false);
    }

    public override void FitToLand(LandMap land)
    {
        foreach (var kind in Kinds)
        {
            // Cliffs have no footprint. They stay visible below a building that reaches over the edge of the land.
            if (kind.Model.Foot.IsEmpty) continue;
            for (var i = 0; i < kind.Places.Length; i++) kind.IsHidden[i] = land.IsBuilt(kind.Places[i].Translation);
        }
    }
}
