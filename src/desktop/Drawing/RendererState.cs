using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Which renderers a pass draws.</summary>
internal enum Cast { All, StaticShadows, MovingShadows }

/// <summary>The GPU state of one renderer. It is replaced when <see cref="IsCurrent"/> is false.</summary>
internal abstract class RendererState(Scenery scenery)
{
    public Scenery Scenery { get; } = scenery;

    /// <summary>The last pass that used this state. A state that wasn't used for long is replaced by a new one.</summary>
    public long LastPass { get; set; } = scenery.Pass;

    /// <summary>Whether the model moves by itself, so that its shadow has to be drawn in every frame.</summary>
    public virtual bool Moves => false;

    /// <summary>A hash of everything that the renderer's shadow depends on.</summary>
    public virtual int ShadowHash => 0;

    /// <summary>False when the renderer has changed, so that its state has to be rebuilt.</summary>
    public abstract bool IsCurrent();

    /// <summary>Adds the parts that lie in the frustum to the batches.</summary>
    public abstract void AddTo(in Frustum frustum, Cast cast);

    /// <summary>Marks the ground under the renderer's model on the land map.</summary>
    public virtual void MarkFeet(LandMap land) { }

    /// <summary>Hides instances where the land has no room for them, such as grass under a floor.</summary>
    public virtual void FitToLand(LandMap land) { }

    public static RendererState Of(Scenery scenery, Renderer renderer) => renderer switch
    {
        ModelRenderer model => new ModelState(scenery, model),
        MeshRenderer mesh => new MeshState(scenery, mesh),
        Scatter scatter => new Plants(scenery, scatter),
        NightClouds clouds => new CloudBank(scenery, clouds),
        _ => new PaintedElsewhere(scenery),
    };

    /// <summary>
    /// For renderers that the batches leave out: sprites and particles are drawn later, by the <see cref="SpritePainter"/>, and a
    /// <see cref="Mist"/> is only painted on the land map.
    /// </summary>
    private sealed class PaintedElsewhere(Scenery scenery) : RendererState(scenery)
    {
        public override bool IsCurrent() => true;
        public override void AddTo(in Frustum frustum, Cast cast) { }
    }
}
