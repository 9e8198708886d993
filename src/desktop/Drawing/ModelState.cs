/*
 * Shows a loaded model, with a posed figure if it has a skeleton. The constructor fixes the model
 * and one batch per part; AddTo then tests opacity and view, poses the figure, and shows the
 * batches at a suitable level of detail. While the renderer is partly transparent, a second set of
 * batches with a copied material takes their place. IsCurrent turns false once the model's name or
 * the material differs from what was fixed.
 */
using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

internal sealed class ModelState : RendererState
{
    /// <summary>Transparent models come after the land, the sea and the clouds, which shine through them.</summary>
    private const int FaintQueue = 2000;

    private static readonly ShaderProperty _alpha = new("_Alpha");

    private readonly ModelRenderer _renderer;
    private readonly string _name;
    private readonly Material _material;
    private readonly Model _model;
    private readonly Figure? _figure;
    private readonly Batch[] _batches;
    private Batch[]? _faintBatches;

    public ModelState(Scenery scenery, ModelRenderer renderer) : base(scenery)
    {
        (_renderer, _name, _material) = (renderer, renderer.Model, renderer.SharedMaterial);
        _model = scenery.ModelOf(_name);
        if (_model.Skeleton is { } skeleton) _figure = new(skeleton);
        // The figure must exist by now, since BatchesIn hands it to the parts with bones.
        _batches = BatchesIn(_material);
    }

    /// <summary>
    /// A figure can change its pose while its transform stands still, which ShadowHash doesn't
    /// reflect.
    /// </summary>
    public override bool Moves => _figure is not null || _renderer.IsMoving;
    public override int ShadowHash => HashCode.Combine(_model.Id, Place);

    private Matrix4x4 Place => _renderer.Transform.Matrix;

    public override bool IsCurrent() => _renderer.Model == _name && _renderer.SharedMaterial == _material;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        // Other casts ignore the opacity, so there a fading model counts as solid.
        var opacity = cast == Cast.All ? _renderer.Opacity : 1;
        if (opacity == 0) return;
        var place = Place;
        var bounds = _model.Bounds.At(place);
        if (!frustum.Sees(bounds)) return;
        if (_figure is not null)
        {
            var mover = _renderer.Object.InParents<IPosed>();
            var pose = mover?.Pose ?? new Pose("Idle", 0);
            _figure.Take(Scenery.Clips, pose);
            // The renderer's expression wins, then the pose's face; blinking is left for an open
            // face with a mover. At a time of 18.25 the eyes are closed (18.25 % 9.1 = 0.05), and
            // again at 18.55 (18.55 % 3.7 = 0.05).
            _figure.Expression = _renderer.Expression != Expression.Open ? _renderer.Expression
                : pose.Face != Expression.Open || mover is null ? pose.Face : Blink(_renderer.World.Clock.Time + _renderer.Id * 1.7);
        }
        var pixel = frustum.PixelAt(bounds);
        var unseen = Scenery.Unseen(pixel, _model, bounds);
        foreach (var batch in opacity < 1 ? FaintBatches(opacity) : _batches)
        {
            if (cast == Cast.All) batch.Part.Skin?.See(Scenery.Pass, pixel);
            // With level errors of 0, 0.1 and 0.4, an unseen size of 0.2 selects level 1.
            Scenery.Show(batch, place, bounds, batch.Part.LevelFor(unseen));
        }
    }

    public override void MarkFeet(LandMap land)
    {
        // The ground itself has no footprint.
        if (!_model.Foot.IsEmpty && _material.Shader.Queue == 0) land.AddFoot(_model.Foot, Place, isBuilding: true);
    }

    private Batch[] BatchesIn(Material material) => [.. _model.Parts.Select(p => Scenery.BatchOf(p, material, p.HasBones ? _figure : null))];

    private Batch[] FaintBatches(float opacity)
    {
        if (_faintBatches is null)
        {
            // Setting the queue and alpha on the shared material would affect the solid batches
            // too, so they go to a copy, made once at the first fade.
            var faint = _material.Copy();
            faint.Queue = FaintQueue;
            _faintBatches = BatchesIn(faint);
        }
        foreach (var batch in _faintBatches) batch.Material.Set(_alpha, opacity);
        return _faintBatches;
    }

    // Each figure blinks in its own rhythm, sometimes twice in a row.
    private static Expression Blink(double time) => (time % 3.7, time % 9.1) switch
    {
        ( < 0.12, _) or (_, < 0.12) => Expression.Closed,
        ( < 0.2, _) or (_, < 0.2) => Expression.Half,
        _ => Expression.Open,
    };
}
