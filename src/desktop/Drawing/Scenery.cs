using System.Numerics;
using System.Text.Json;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.Platform.Logger;

namespace Moxa.Desktop.Drawing;

/// <summary>Finds what a pass has to draw, and sorts it into batches of instances.</summary>
internal sealed class Scenery(TextureStore textures)
{
    // Details smaller than this many pixels may be left out.
    private const float SmallestSeen = 0.8f;

    // Batches that weren't drawn for this many passes are dropped. That is long enough for things that come and go, and short enough to
    // forget buildings that were pulled down.
    private const int PassesKept = 2000;

    private readonly Dictionary<string, Model> _models = [];
    private readonly Dictionary<(Part, Material, Figure?, bool InLight), Batch> _batches = [];
    private LandMap? _land;
    private int _staticHash;
    /// <summary>Whether all plants have been hidden where buildings stand, and all clouds where the land is light.</summary>
    private bool _isFitted;

    /// <summary>The number of the pass that is being drawn. Shadow maps are passes of their own.</summary>
    public long Pass { get; private set; }

    /// <summary>All batches in the order of drawing, including those without an instance in this pass.</summary>
    public List<Batch> Batches { get; } = [];

    public Clips Clips { get; } = new();

    /// <summary>Grows when something that stands still was built, moved or taken away.</summary>
    public int StaticVersion { get; private set; }

    /// <param name="height">The height of the render target, in pixels.</param>
    /// <param name="land">If given, instances that the land's darkness doesn't reach get batches of their own.</param>
    public void Collect(World world, in Matrix4x4 viewProjection, int height, uint layers, Cast cast, LandMap? land = null)
    {
        _land = land;
        Pass++;
        if (Pass % PassesKept == 0) Forget();
        var frustum = new Frustum(viewProjection, height);
        foreach (var renderer in world.Active<Renderer>())
        {
            if ((layers & 1u << renderer.Object.Layer) == 0) continue;
            var state = StateOf(renderer);
            if (cast != Cast.All && (!renderer.CastsShadow || state.Moves != (cast == Cast.MovingShadows))) continue;
            state.AddTo(frustum, cast);
        }
    }

    /// <summary>If a static renderer or the darkness has changed, draws the land map anew and fits plants and clouds to it.</summary>
    public void CheckStaticScene(World world, LandMap land)
    {
        var hash = 0;
        foreach (var renderer in world.Active<Renderer>())
            if (renderer.CastsShadow && StateOf(renderer) is { Moves: false } state) hash = HashCode.Combine(hash, state.ShadowHash);
        var isSame = hash == _staticHash;
        if (!isSame)
        {
            _staticHash = hash;
            StaticVersion++;
            land.ClearFeet();
            foreach (var renderer in world.Active<Renderer>())
                if (renderer.CastsShadow && StateOf(renderer) is { Moves: false } state) state.MarkFeet(land);
        }
        if (!land.ShowDarkness(world) && isSame && _isFitted) return;
        foreach (var renderer in world.Active<Renderer>()) StateOf(renderer).FitToLand(land);
        _isFitted = true;
    }

    public Model ModelOf(string name)
    {
        if (_models.TryGetValue(name, out var model)) return model;
        try { model = Model.Load(name); }
        catch (Exception e) when (e is IOException or InvalidDataException or JsonException)
        {
            // One broken model is left out; the frame goes on.
            Log.Error(e);
            model = Model.None;
        }
        foreach (var part in model.Parts) if (part.Skin is { } skin) textures.Prepare(skin.Small);
        return _models[name] = model;
    }

    public Batch BatchOf(Part part, Material material, Figure? figure) =>
        _batches.TryGetValue((part, material, figure, false), out var batch) ? batch : Begin(new(part, material, figure));

    /// <summary>Adds an instance to a batch for this pass, or to <see cref="Batch.InLight"/> if no darkness reaches it.</summary>
    public void Show(Batch batch, in Matrix4x4 place, in BoundingSphere bounds, int level)
    {
        if (_land is not null && batch.Figure is null && _land.IsLight(bounds)) batch = batch.InLight;
        Show(batch, place, level);
    }

    /// <summary>Adds an instance to exactly this batch for this pass, whether or not darkness reaches it.</summary>
    public void Show(Batch batch, in Matrix4x4 place, int level)
    {
        if (!batch.IsListed) Begin(batch);
        batch.Add(place, level, Pass);
    }

    /// <summary>The size, in the model's own units, below which a detail can't be seen at this distance.</summary>
    /// <param name="pixel">The length that covers one pixel at the model's distance.</param>
    public static float Unseen(float pixel, Model model, in BoundingSphere there) =>
        SmallestSeen * pixel * model.Bounds.Radius / there.Radius;

    private static (Part, Material, Figure?, bool) KeyOf(Batch batch) => (batch.Part, batch.Material, batch.Figure, batch.IsInLight);

    private Batch Begin(Batch batch)
    {
        batch.IsListed = true;
        _batches[KeyOf(batch)] = batch;
        var after = Batches.FindIndex(b => b.Order.CompareTo(batch.Order) > 0);
        Batches.Insert(after < 0 ? Batches.Count : after, batch);
        return batch;
    }

    private RendererState StateOf(Renderer renderer)
    {
        if (renderer.Handle is not RendererState state || state.Scenery != this
            || state.LastPass < Pass - PassesKept / 2 || !state.IsCurrent())
        {
            renderer.Handle = state = RendererState.Of(this, renderer);
            _isFitted &= state is not (InstancedScatter or CloudBank);
        }
        state.LastPass = Pass;
        return state;
    }

    private void Forget()
    {
        foreach (var batch in Batches)
        {
            batch.IsListed = batch.LastPass >= Pass - PassesKept;
            if (!batch.IsListed) _batches.Remove(KeyOf(batch));
        }
        Batches.RemoveAll(b => !b.IsListed);
    }
}
