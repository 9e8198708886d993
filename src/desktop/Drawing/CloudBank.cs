using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The clouds over the darkness: pictures that face the eye. Where the darkness lifts, they shrink and fade.</summary>
internal sealed class CloudBank : RendererState
{
    /// <summary>The mean distance between clouds, and their mean width.</summary>
    private const float Apart = 4.6f, Width = 8;
    /// <summary>Those far away are this many times as large.</summary>
    private const float Coarseness = 2.5f;
    /// <summary>Those that fill the room between the large ones and the light.</summary>
    private const float Fineness = 0.5f;
    /// <summary>Where it is half dark, only one in so many stays, as a small wisp through which the land is seen.</summary>
    private const int WispOf = 4;
    private const float Wisp = 0.55f;
    private const float RollsBack = 4;
    private const float Smallest = 0.4f;

    private static readonly Lazy<Mesh> _square = new(MakeSquare);

    private readonly NightClouds _clouds;
    private readonly (float, float, Vector3) _land;
    private readonly List<Cloud> _all = [];
    private readonly Batch _batch;
    private Vector3 _sortedFor;

    public CloudBank(Scenery scenery, NightClouds clouds) : base(scenery)
    {
        (_clouds, _land) = (clouds, LandOf(clouds));
        _batch = scenery.BatchOf(MeshUpload.PartOf(_square.Value), clouds.SharedMaterial, null);
        // The same clouds at each start.
        var random = new Random(3);
        Spread(random, clouds.Near, 1, hole: 0);
        Spread(random, clouds.Near * 0.8f, Fineness, hole: 0);
        Spread(random, clouds.Far, Coarseness, hole: clouds.Near);
    }

    public override bool IsCurrent() => _land == LandOf(_clouds) && _batch.Material == _clouds.SharedMaterial;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        SortFor(frustum.Ahead);
        foreach (var cloud in _all)
            if (cloud.IsSeen && frustum.Sees(cloud.Bounds)) Scenery.Show(_batch, cloud.Look, level: 0);
    }

    public override void FitToLand(LandMap land)
    {
        foreach (var cloud in _all) cloud.FitTo(land);
    }

    private static (float, float, Vector3) LandOf(NightClouds clouds) => (clouds.Near, clouds.Far, clouds.Transform.Position);

    private void Spread(Random random, float reach, float size, float hole)
    {
        var apart = Apart * size;
        for (var x = -reach; x < reach; x += apart)
            for (var z = -reach; z < reach; z += apart)
            {
                var at = new Vector3(x + apart * random.NextSingle(), 0, z + apart * random.NextSingle());
                if (MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Z)) < hole) continue;
                _all.Add(new(_clouds.Transform.Position + at, Width * size * (0.6f + 0.8f * random.NextSingle()), random) { IsSmall = size < 1 });
            }
    }

    /// <summary>The farthest first, as their edges are soft. All stand at one height, so only the heading matters.</summary>
    private void SortFor(Vector3 ahead)
    {
        ahead = Vector3.Normalize(ahead with { Y = 0 });
        if (Vector3.Dot(ahead, _sortedFor) > 0.999f) return;
        _sortedFor = ahead;
        _all.Sort((a, b) => Vector3.Dot(b.Bounds.Center, _sortedFor).CompareTo(Vector3.Dot(a.Bounds.Center, _sortedFor)));
    }

    private static Mesh MakeSquare()
    {
        var mesh = new Mesh();
        mesh.Vertices.AddRange([new(-1, 0, 0), new(-1, 1, 0), new(1, 1, 0), new(1, 0, 0)]);
        mesh.Triangles.AddRange([0, 1, 2, 0, 2, 3]);
        mesh.Changed();
        return mesh;
    }

    private sealed class Cloud
    {
        private const int Pictures = 8;
        /// <summary>A cloud of height 1 hides so much of the ground behind it.</summary>
        private const float Hides = 1.2f;

        // The town is always seen from one side.
        private static readonly Vector3 _behind = Vector3.Normalize(new(-1, 0, -1)), _right = Vector3.Normalize(new(1, 0, -1));

        private readonly Vector3 _at;
        private readonly Vector2 _size;
        private readonly int _picture;
        private readonly bool _isWisp;

        public Cloud(Vector3 at, float width, Random random)
        {
            (_at, _size) = (at, new(width, width * (0.45f + 0.15f * random.NextSingle())));
            _picture = (1 + random.Next(Pictures)) * (random.Next(2) * 2 - 1);
            _isWisp = random.Next(WispOf) == 0;
            Bounds = new(at, width);
        }

        public BoundingSphere Bounds { get; }
        public bool IsSeen { get; private set; }
        public bool IsSmall { get; init; }

        /// <summary>Not a transform: the shader reads how it looks from the first row, and where it stands from the last.</summary>
        public Matrix4x4 Look { get; private set; }

        /// <summary>It is as large as it can be without hiding a ruin, or much of what is lit.</summary>
        public void FitTo(LandMap land)
        {
            var dark = land.DarknessAt(_at);
            var firm = Smooth((dark - 0.72f) / 0.2f);
            if (_isWisp) firm = MathF.Max(firm, Wisp * Smooth((dark - 0.4f) / 0.25f));
            var depth = land.DepthAt(_at);
            var part = 0f;
            if (firm > 0.01f && !(IsSmall && depth > 0.92f))
                for (var size = 1f; size > part && size > Smallest; size *= 0.75f) part = MathF.Max(part, size * RoomFor(_size * size, land));
            if (_isWisp) part *= float.Lerp(Wisp, 1, Smooth((dark - 0.72f) / 0.2f));
            IsSeen = part > Smallest;
            if (!IsSeen) return;
            var shown = _size * part * float.Lerp(0.75f, 1.25f, depth);
            // Where the light comes, they draw back from it.
            var foot = _at + Vector3.Normalize(_at) * (1 - part) * RollsBack;
            Look = new(shown.X, shown.Y, firm, _picture, 0, 0, 0, 0, 0, 0, 0, 0, foot.X, foot.Y, foot.Z, 1);
        }

        private float RoomFor(Vector2 size, LandMap land)
        {
            var room = 1f;
            for (var i = -1; i <= 1; i++)
                for (var j = 0; j <= 2; j++)
                {
                    var place = _at + _right * i * size.X * 0.4f + _behind * j * size.Y * Hides / 2;
                    if (land.IsBuilt(place)) return 0;
                    room = MathF.Min(room, Smooth((land.DarknessAt(place) - 0.2f) / 0.5f));
                }
            return room;
        }

        private static float Smooth(float part)
        {
            part = Math.Clamp(part, 0, 1);
            return part * part * (3 - 2 * part);
        }
    }
}
