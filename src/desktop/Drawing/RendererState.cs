using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Which things a picture is made of.</summary>
internal enum Cast { All, StaticShadows, MovingShadows }

/// <summary>The GPU state of one renderer; it is rebuilt when the model or the material changes.</summary>
internal abstract class RendererState(Scenery scenery)
{
    public Scenery Scenery { get; } = scenery;

    /// <summary>The last picture it was in. The scenery forgets what nobody has seen for long.</summary>
    public long LastPass { get; set; } = scenery.Pass;

    /// <summary>Moves by itself, so its shadow is drawn anew for each frame.</summary>
    public virtual bool Moves => false;

    /// <summary>Changes when its shadow does.</summary>
    public virtual int ShadowHash => 0;

    /// <summary>False when the renderer has changed, so that this has to be rebuilt.</summary>
    public abstract bool IsCurrent();

    /// <summary>Adds what can be seen of it to the batches.</summary>
    public abstract void AddTo(in Frustum frustum, Cast cast);

    /// <summary>Marks on the land where it stands.</summary>
    public virtual void MarkFeet(LandMap land) { }

    /// <summary>Hides what has no place there, such as grass under a floor.</summary>
    public virtual void FitToLand(LandMap land) { }

    public static RendererState Of(Scenery scenery, Renderer renderer) => renderer switch
    {
        ModelRenderer model => new ModelState(scenery, model),
        MeshRenderer mesh => new MeshState(scenery, mesh),
        Scatter scatter => new Plants(scenery, scatter),
        Mist mist => new Darkness(scenery, mist),
        _ => new PaintedLater(scenery),
    };

    /// <summary>Sprites and particles come last, by the hand of the <see cref="SpritePainter"/>.</summary>
    private sealed class PaintedLater(Scenery scenery) : RendererState(scenery)
    {
        public override bool IsCurrent() => true;
        public override void AddTo(in Frustum frustum, Cast cast) { }
    }
}
