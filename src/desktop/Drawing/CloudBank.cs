using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>The clouds over the darkness: pictures that face the camera. Where the darkness lifts, they shrink and fade.</summary>
internal sealed class CloudBank : RendererState
{
    /// <summary>The mean distance between clouds, and their mean width.</summary>
    private const float Apart = 4.6f, Width = 8;
    /// <summary>The size of clouds far from the town. Clouds near the town have the size 1.</summary>
    private const float Far = 2.5f;
    /// <summary>The sizes of the small clouds that fill the gaps between the usual clouds and the edge of the darkness.</summary>
    private static readonly float[] _fillings = [0.5f, 0.4f];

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
        Spread(random, 0, clouds.Near, 1);
        foreach (var filling in _fillings) Spread(random, 0, clouds.Near * 0.8f, filling);
        Spread(random, clouds.Near, clouds.Far, Far);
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

    private void Spread(Random random, float from, float to, float size)
    {
        var apart = Apart * size;
        for (var x = -to; x < to; x += apart)
            for (var z = -to; z < to; z += apart)
            {
                var at = new Vector3(x + apart * random.NextSingle(), 0, z + apart * random.NextSingle());
                if (MathF.Max(MathF.Abs(at.X), MathF.Abs(at.Z)) >= from) _all.Add(new(_clouds.Transform.Position + at, size, random));
            }
    }

    /// <summary>
    /// Sorts the farthest clouds first, because the soft edges of a cloud blend with what is already drawn. All clouds have the same
    /// height, so only the horizontal direction matters.
    /// </summary>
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
        /// <summary>How much ground a cloud hides behind it, for each unit of its height.</summary>
        private const float Hides = 1.2f;
        /// <summary>A cloud that would have to shrink below this part of its size is left out.</summary>
        private const float Smallest = 0.4f;
        /// <summary>
        /// In half darkness one cloud in four stays, smaller and thinner by this factor, so that the land is seen between them.
        /// </summary>
        private const float Wisp = 0.55f;
        /// <summary>A cloud that has to shrink also moves away from the middle of the land, by up to this part of its width.</summary>
        private const float RollsBack = 0.4f;

        // Directions as seen on the screen: the town's camera always looks from the same side.
        private static readonly Vector3 _behind = Vector3.Normalize(new(-1, 0, -1)), _right = Vector3.Normalize(new(1, 0, -1));

        private readonly Vector3 _at;
        private readonly Vector2 _size;
        private readonly int _picture;
        private readonly bool _fills, _isWisp;

        public Cloud(Vector3 at, float size, Random random)
        {
            var width = Width * size * (0.6f + 0.8f * random.NextSingle());
            (_at, _size) = (at, new(width, width * (0.45f + 0.15f * random.NextSingle())));
            _picture = (1 + random.Next(Pictures)) * (random.Next(2) * 2 - 1);
            (_fills, _isWisp) = (size < 1, random.Next(4) == 0);
            Bounds = new(at, width);
        }

        public BoundingSphere Bounds { get; }
        public bool IsSeen { get; private set; }

        /// <summary>
        /// Not a transform: the first row tells the shader the cloud's size, solidity and picture, and the last row its position.
        /// </summary>
        public Matrix4x4 Look { get; private set; }

        public void FitTo(LandMap land)
        {
            // Use the darkness of the ground that the cloud hides from the camera, not of the ground below it. This way, clouds also
            // cover the edge of the darkness that is nearest to the camera.
            var (darkness, depth) = (land.DarknessAt(_at + _behind * _size.Y * Hides), land.DepthAt(_at));
            var full = Smooth((darkness - 0.72f) / 0.05f);
            var firm = _isWisp ? MathF.Max(full, Wisp * Smooth((darkness - 0.4f) / 0.25f)) : full;
            // Deep in the dark, the large clouds leave no gaps for small ones.
            var part = firm < 0.01f || _fills && depth > 0.7f ? 0 : LargestPart(land);
            if (_isWisp) part *= float.Lerp(Wisp, 1, full);
            IsSeen = part > Smallest;
            if (!IsSeen) return;
            var size = _size * part * float.Lerp(0.75f, 1.25f, depth);
            var foot = _at + Vector3.Normalize(_at) * (1 - part) * RollsBack * _size.X;
            Look = new(size.X, size.Y, firm, _picture, 0, 0, 0, 0, 0, 0, 0, 0, foot.X, foot.Y, foot.Z, 1);
        }

        /// <summary>The largest scale, up to 1, at which the cloud hides no building, and not much of the lit land.</summary>
        private float LargestPart(LandMap land)
        {
            var largest = 0f;
            for (var part = 1f; part > MathF.Max(largest, Smallest); part *= 0.75f) largest = MathF.Max(largest, part * RoomFor(_size * part, land));
            return largest;
        }

        private float RoomFor(Vector2 size, LandMap land)
        {
            var room = 1f;
            for (var i = -1; i <= 1; i++)
                for (var j = 0; j <= 2; j++)
                {
                    var place = _at + _right * i * size.X * 0.4f + _behind * j * size.Y * Hides / 2;
                    if (land.IsBuilt(place)) return 0;
                    // To keep its size, a cloud needs less darkness on the ground at its foot than on the ground that it hides.
                    room = MathF.Min(room, Smooth(land.DarknessAt(place) / (j == 0 ? 0.1f : 0.3f)));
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
