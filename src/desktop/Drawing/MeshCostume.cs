/*
 * Draws a renderer's mesh through a single batch, chosen at construction from the mesh and
 * material of that moment, to which AddTo adds the current transform while the mesh is in view.
 */
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

internal sealed class MeshCostume : Costume
{
    private readonly MeshRenderer _renderer;
    private readonly Mesh? _mesh;
    private readonly int _version;
    private readonly Material _material;
    private readonly Batch? _batch;
    private readonly Ball _ball;

    public MeshCostume(Scenery scenery, MeshRenderer renderer) : base(scenery)
    {
        (_renderer, _mesh, _version, _material) = (renderer, renderer.Mesh, renderer.Mesh?.Version ?? 0, renderer.SharedMaterial);
        // Without triangles the batch stays null, and AddTo adds nothing.
        if (_mesh is null || _mesh.Triangles.Count == 0) return;
        _ball = Ball.Around(_mesh.Min, _mesh.Max);
        _batch = scenery.BatchOf(MeshUpload.PartOf(scenery, _mesh), _material, null);
    }

    public override int ShadowHash => HashCode.Combine(_mesh, _version, _renderer.Transform.Matrix);

    /// <summary>
    /// The batch is tied to one material, so another material ends the fit just as another mesh or
    /// version does.
    /// </summary>
    public override bool Fits() =>
        _renderer.Mesh == _mesh && (_mesh is null || _mesh.Version == _version) && _renderer.SharedMaterial == _material;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        var place = _renderer.Transform.Matrix;
        if (_batch is not null && frustum.Sees(_ball.At(place))) _batch.Add(place, Scenery.Pass);
    }
}
