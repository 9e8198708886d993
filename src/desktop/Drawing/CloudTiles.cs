using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// The clouds over the darkness: tiles of their surface, which the shader lifts, and domes on it, which crowd where the darkness
/// ends. Both lie as high as it is dark below them, so they sink when the darkness lifts.
/// </summary>
internal sealed class CloudTiles : RendererState
{
    private const int Steps = 6;
    private const float Width = 10;
    /// <summary>The tiles far away are this many times as large.</summary>
    private const int Coarseness = 3;
    /// <summary>How high the clouds rise, at most.</summary>
    private const float Height = 4;

    /// <summary>The mean distance between domes.</summary>
    private const float Apart = 2.5f;
    private const float SmallestDome = 1.2f, LargestDome = 3.3f;
    /// <summary>From here on a dome has fewer sides.</summary>
    private const float FarAway = 50;
    /// <summary>When the camera is so far from the ground, they have sunk: see the shader.</summary>
    private const float DomesEnd = 92;

    // A dome is made of them.
    private static readonly (Vector3 Center, float Radius)[] _balls =
    [
        (Vector3.Zero, 0.70f),
        (new(0.50f, 0.02f, 0.10f), 0.46f), (new(0.20f, 0.05f, 0.48f), 0.42f), (new(-0.28f, 0, 0.44f), 0.47f),
        (new(-0.55f, 0.04f, 0), 0.40f), (new(-0.25f, 0, -0.46f), 0.45f), (new(0.30f, 0.06f, -0.44f), 0.40f),
        (new(0.22f, 0.40f, 0.12f), 0.40f), (new(-0.20f, 0.36f, -0.10f), 0.45f),
    ];

    private static readonly Lazy<Mesh> _tile = new(MakeTile);
    private static readonly Lazy<Mesh> _dome = new(() => MakeDome(rings: 6, around: 17)), _farDome = new(() => MakeDome(rings: 5, around: 13));

    private readonly NightClouds _clouds;
    private readonly (float, float, Vector3) _land;
    private readonly List<Tile> _tiles = [];
    private readonly List<Dome> _domes = [];
    private readonly Batch _tileBatch, _domeBatch, _farDomeBatch;

    public CloudTiles(Scenery scenery, NightClouds clouds) : base(scenery)
    {
        (_clouds, _land) = (clouds, LandOf(clouds));
        var domes = Shader.Find("Game/NightDomes").Plain;
        _tileBatch = BatchOf(_tile.Value, clouds.SharedMaterial);
        _domeBatch = BatchOf(_dome.Value, domes);
        _farDomeBatch = BatchOf(_farDome.Value, domes);
        Cover(clouds.Near, Width, hole: 0);
        Cover(clouds.Far, Width * Coarseness, hole: clouds.Near);
        Crowd(clouds.Near - 2 * Width);

        Batch BatchOf(Mesh mesh, Material material) => scenery.BatchOf(MeshUpload.PartOf(mesh), material, null);
    }

    public override bool IsCurrent() => _land == LandOf(_clouds) && _tileBatch.Material == _clouds.SharedMaterial;

    public override void AddTo(in Frustum frustum, Cast cast)
    {
        foreach (var tile in _tiles) if (tile.IsDark && frustum.Sees(tile.Bounds)) Scenery.Show(_tileBatch, tile.Place, level: 0);
        if (Scenery.Focus >= DomesEnd) return;
        foreach (var dome in _domes)
            if (dome.Size > 0 && frustum.Sees(dome.Bounds))
                Scenery.Show(frustum.Distance(dome.Bounds) < FarAway ? _domeBatch : _farDomeBatch, dome.Place, level: 0);
    }

    public override void FitToLand(LandMap land)
    {
        foreach (var tile in _tiles) tile.IsDark = land.IsAnyDark(tile.Bounds.Center, tile.Width / 2);
        foreach (var dome in _domes) dome.FitTo(land);
    }

    private static (float, float, Vector3) LandOf(NightClouds clouds) => (clouds.Near, clouds.Far, clouds.Transform.Position);

    private void Cover(float reach, float width, float hole)
    {
        for (var x = -reach + width / 2; x < reach; x += width)
            for (var z = -reach + width / 2; z < reach; z += width)
                if (MathF.Max(MathF.Abs(x), MathF.Abs(z)) > hole) _tiles.Add(new(_clouds.Transform.Position + new Vector3(x, 0, z), width));
    }

    private void Crowd(float reach)
    {
        // The same clouds at each start.
        var random = new Random(3);
        for (var x = -reach; x < reach; x += Apart)
            for (var z = -reach; z < reach; z += Apart)
            {
                var at = new Vector3(x + Apart * random.NextSingle(), 0, z + Apart * random.NextSingle());
                var radius = float.Lerp(SmallestDome, LargestDome, MathF.Pow(random.NextSingle(), 2));
                // They lie across the player's view, more or less.
                _domes.Add(new(_clouds.Transform.Position + at, radius, MathF.PI * (0.25f + random.Next(2)) + random.NextSingle() - 0.5f));
            }
    }

    /// <summary>One unit wide. Its hem hangs down: neighbours of another size meet without a gap.</summary>
    private static Mesh MakeTile()
    {
        const int across = Steps + 3;
        var mesh = new Mesh();
        for (var row = 0; row < across; row++)
            for (var column = 0; column < across; column++)
            {
                var isHem = row is 0 or across - 1 || column is 0 or across - 1;
                mesh.Vertices.Add(new(Along(column), isHem ? -1 : 0, Along(row)));
                mesh.Normals.Add(Vector3.UnitY);
                if (row > 0 && column > 0) AddSquare(mesh, (row - 1) * across + column - 1, across);
            }
        mesh.Changed();
        return mesh;

        static float Along(int step) => (float)Math.Clamp(step - 1, 0, Steps) / Steps - 0.5f;
    }

    /// <summary>The upper half of some balls that have grown together.</summary>
    private static Mesh MakeDome(int rings, int around)
    {
        const float lowest = 1.65f;         // a little below the middle
        var shape = new Vector3(1.4f, 0.85f, 1);
        var mesh = new Mesh();
        for (var ring = 0; ring <= rings; ring++)
            for (var i = 0; i <= around; i++)
            {
                var (across, up) = MathF.SinCos(ring * lowest / rings);
                var (sin, cos) = MathF.SinCos(-i * MathF.Tau / around);
                var (place, normal) = OnBalls(new(cos * across, up, sin * across));
                mesh.Vertices.Add(place * shape);
                mesh.Normals.Add(Vector3.Normalize(normal / shape));
                if (ring > 0 && i > 0) AddSquare(mesh, (ring - 1) * (around + 1) + i - 1, around + 1);
            }
        mesh.Changed();
        return mesh;
    }

    /// <summary>Where a ray from the middle leaves the outermost ball, and how the cloud lies there.</summary>
    private static (Vector3 Place, Vector3 Normal) OnBalls(Vector3 ray)
    {
        const float softness = 0.08f;
        var (sum, normal, far) = (0f, Vector3.Zero, 0f);
        foreach (var (center, radius) in _balls)
        {
            var along = Vector3.Dot(ray, center);
            var inside = radius * radius - center.LengthSquared() + along * along;
            if (inside <= 0) continue;
            var reach = along + MathF.Sqrt(inside);
            var weight = MathF.Exp(reach / softness);
            sum += weight;
            far += weight * reach;
            normal += weight * Vector3.Normalize(ray * reach - center);
        }
        return (ray * far / sum, normal);
    }

    private static void AddSquare(Mesh mesh, int corner, int row) =>
        mesh.Triangles.AddRange([corner, corner + row, corner + row + 1, corner, corner + row + 1, corner + 1]);

    private sealed class Tile(Vector3 at, float width)
    {
        public float Width { get; } = width;
        public Matrix4x4 Place { get; } = Matrix4x4.CreateScale(width, 1, width) * Matrix4x4.CreateTranslation(at);
        public BoundingSphere Bounds { get; } = new(at, MathF.Sqrt(width * width / 2 + Height * Height));
        public bool IsDark { get; set; } = true;
    }

    private sealed class Dome(Vector3 at, float radius, float turn)
    {
        private static readonly Vector3[] _sides = [new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1), new(1, 0, -1), new(-1, 0, 1)];

        /// <summary>A part of its radius.</summary>
        public float Size { get; private set; }
        public Matrix4x4 Place { get; private set; }
        public BoundingSphere Bounds { get; } = new(at, radius * 1.5f + Height / 2);

        public void FitTo(LandMap land)
        {
            var (dark, depth) = (land.DarknessAt(at), land.DepthAt(at));
            Size = 0;
            // There are none far inside.
            if (dark < 0.72f || depth > 0.99f) return;
            Size = Smooth((dark - 0.72f) / 0.23f);
            // Small ones where the darkness ends, and none in front of a ruin.
            foreach (var side in _sides)
            {
                var beside = at + side * radius * 0.9f;
                Size = land.IsBuilt(beside) ? 0 : MathF.Min(Size, Smooth((land.DarknessAt(beside) - 0.3f) / 0.5f));
            }
            if (Size < 0.1f) Size = 0;
            var height = -0.7f + 1.3f * Smooth((dark - 0.7f) / 0.3f);
            Place = Matrix4x4.CreateScale(radius * Size) * Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(at with { Y = at.Y + height });
        }

        private static float Smooth(float part)
        {
            part = Math.Clamp(part, 0, 1);
            return part * part * (3 - 2 * part);
        }
    }
}
