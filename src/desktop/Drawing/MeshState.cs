/*
 * Keeps a mesh's uploaded part and bounds from construction on, and picks the batch by the
 * renderer's present material when the mesh is in view.
 */
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

internal sealed class MeshState : RendererState
{
    private readonly MeshRenderer _renderer;
    private readonly Mesh? _mesh;
    private readonly int _version;
    private readonly Part? _part;
    private Batch? _batch;
    private readonly BoundingSphere _bounds;

    public MeshState(Scenery scenery, MeshRenderer renderer) : base(scenery)
    {
        (_renderer, _mesh, _version) = (renderer, renderer.Mesh, renderer.Mesh?.Version ?? 0);
        // A missing or empty mesh leaves the part null, which makes AddTo return early.
        if (_mesh is null || _mesh.Triangles.Count == 0) return;
        _bounds = BoundingSphere.Around(_mesh.Min, _mesh.Max);
        _part = MeshUpload.PartOf(_mesh);
    }

    public override int ShadowHash => HashCode.Combine(_mesh, _version, _renderer.Transform.Matrix);

    /// <summary>
    /// The material isn't compared, because AddTo follows it. The version must be: after a change,
    /// PartOf disposes the old upload, which _part would still refer to.
    /// </summary>
    public override bool IsCurrent() => _renderer.Mesh == _mesh && (_mesh is null || _mesh.Version == _version);

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        var place = _renderer.Transform.Matrix;
        if (_part is null || !frustum.Sees(_bounds.At(place))) return;
        // A new material only needs another batch, not a new state: footprints change their material all the time while they fade.
        if (_batch?.Material != _renderer.SharedMaterial) _batch = Scenery.BatchOf(_part, _renderer.SharedMaterial, null);
        Scenery.Show(_batch, place, level: 0);
    }
}
