using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// The land from above, for the shaders: how dark it is there (red), the shade around trees and buildings (green), and how deep in the dark
/// the land lies (blue). The map is painted anew when something was built or the darkness moved.
/// </summary>
internal sealed class LandMap
{
    private const int Size = 512;
    private const float Width = 128;
    private const float PixelWidth = Width / Size;
    // The radius of the blur, in pixels. Two passes of the blur make a border about four units wide.
    private const int Softness = 4;
    // The radius of the blur that makes the depth, in pixels. At a border, the depth rises from 0 to 1 within twice this distance.
    private const int Depth = 48;

    // When a darkness lifts, its squares clear one after another, from the middle of the land. If one square takes a second, the last
    // square starts this many seconds after the first.
    private const float Front = 2;

    /// <summary>Depths below this value, out of 255, don't change any colour.</summary>
    private const int Dusk = 38;
    /// <summary>
    /// For a point below the grass, the shader reads the darkness where the line of sight crosses the level of the grass, up to this many
    /// units beside the point.
    /// </summary>
    private const float Beside = 1;

    private const int BuildingShade = 204, PlantShade = 160;

    private readonly byte[] _pixels = new byte[Size * Size * 4];
    private readonly int[] _wander = new int[Size * Size];
    private readonly List<Patch> _patches = [];
    private readonly float[] _darkness = new float[Size * Size];
    private readonly float[] _softer = new float[Size * Size];
    /// <summary>The distance from each pixel to the nearest pixel whose colour the darkness changes, in pixels.</summary>
    private readonly ushort[] _toDusk = new ushort[Size * Size];
    private bool _hasFeet;

    public LandMap()
    {
        Texture = new("land", Size, Size, _pixels);
        Array.Fill(_toDusk, (ushort)Size);
        // Each pixel reads the darkness a little beside itself, so that no border is a straight line.
        for (var row = 0; row < Size; row++)
            for (var column = 0; column < Size; column++)
            {
                var (x, z) = PlaceOf(column, row);
                var beside = new Vector2(x, z) + new Vector2(
                    MathF.Sin(z * 0.5f) * 0.7f + MathF.Sin(z * 0.43f + 1) * 0.7f,
                    MathF.Sin(x * 0.5f) * 0.7f + MathF.Sin(x * 0.43f + 1) * 0.7f);
                _wander[row * Size + column] = Pixel(beside.Y) * Size + Pixel(beside.X);
            }
    }

    public Texture Texture { get; }

    /// <summary>The area of the map in world space: x, z, 1 / width and 1 / depth.</summary>
    public static Vector4 Area => new(-Width / 2, -Width / 2, 1 / Width, 1 / Width);

    /// <summary>Draws the darkness into the map if it has changed, and tells whether it has.</summary>
    public bool ShowDarkness(World world)
    {
        var (count, changed) = (0, false);
        foreach (var mist in world.Active<Mist>())
        {
            var patch = new Patch(mist.Squares, mist.Size, mist.Transform.Matrix, mist.Thickness, mist.RollsBelow);
            changed |= count >= _patches.Count || _patches[count] != patch;
            if (count < _patches.Count) _patches[count] = patch;
            else _patches.Add(patch);
            count++;
        }
        if (!changed && count == _patches.Count) return false;
        _patches.RemoveRange(count, _patches.Count - count);

        Array.Clear(_darkness);
        foreach (var patch in _patches) Cover(patch);
        // Shift the pixels before the blur, which then hides the steps between whole pixels.
        for (var i = 0; i < _wander.Length; i++) _softer[i] = _darkness[_wander[i]];
        _softer.CopyTo(_darkness, 0);
        Soften(Softness);
        Soften(Softness);
        Paint(channel: 0);
        // Cube the values, because half darkness must hardly count as depth.
        for (var i = 0; i < _darkness.Length; i++)
        {
            var dark = MathF.Min(_darkness[i], 1);
            _darkness[i] = dark * dark * dark;
        }
        Soften(Depth);
        Paint(channel: 2);
        MeasureDistances();
        Texture.Changed(new(0, 0, Size, Size));
        return true;
    }

    /// <summary>How dark a place is, from 0 to 1.</summary>
    public float DarknessAt(Vector3 place) => _pixels[(Pixel(place.Z) * Size + Pixel(place.X)) * 4] / 255f;

    /// <summary>How deep in the dark a place lies: from 0, far outside the darkness, to 1.</summary>
    public float DepthAt(Vector3 place) => _pixels[(Pixel(place.Z) * Size + Pixel(place.X)) * 4 + 2] / 255f;

    /// <summary>Whether something that stands on the land is out of reach of the darkness and its colours.</summary>
    public bool IsLight(in BoundingSphere bounds) => bounds.Center.Y >= 0
        && _toDusk[Pixel(bounds.Center.Z) * Size + Pixel(bounds.Center.X)] > (bounds.Radius + Beside) / PixelWidth + 1;

    private void Cover(in Patch patch)
    {
        var (nearest, farthest) = (float.MaxValue, 0f);
        if (patch.Thickness < patch.RollsBelow)
            for (var i = 0; i < patch.Squares.Count; i++)
            {
                var away = patch.Squares[i].Length();
                (nearest, farthest) = (MathF.Min(nearest, away), MathF.Max(farthest, away));
            }
        foreach (var square in patch.Squares)
        {
            var thickness = patch.Thickness;
            if (nearest < farthest)
            {
                var ahead = (farthest - square.Length()) / (farthest - nearest) * Front;
                thickness = Math.Clamp(thickness / patch.RollsBelow * (1 + Front) - ahead, 0, 1) * patch.RollsBelow;
            }
            // Two squares with a common edge round it to the same pixel, so that no pixel between them is left out or counted twice.
            var from = Vector3.Transform(new(square.X - patch.Size.X / 2, 0, square.Y - patch.Size.Y / 2), patch.Place);
            var to = Vector3.Transform(new(square.X + patch.Size.X / 2, 0, square.Y + patch.Size.Y / 2), patch.Place);
            var (left, right) = (Edge(MathF.Min(from.X, to.X)), Edge(MathF.Max(from.X, to.X)));
            for (var row = Edge(MathF.Min(from.Z, to.Z)); row < Edge(MathF.Max(from.Z, to.Z)); row++)
                for (var column = left; column < right; column++) _darkness[row * Size + column] += thickness;
        }
    }

    private void Paint(int channel)
    {
        for (var i = 0; i < _darkness.Length; i++) _pixels[i * 4 + channel] = ToByte(_darkness[i]);
    }

    private void MeasureDistances()
    {
        for (var i = 0; i < _toDusk.Length; i++) _toDusk[i] = _pixels[i * 4] > 0 || _pixels[i * 4 + 2] > Dusk ? default : (ushort)Size;
        // A distance transform: each pixel learns from its neighbours, first from the top down, then from the bottom up.
        for (var row = 1; row < Size; row++)
            for (var column = 1; column < Size - 1; column++) Learn(row * Size + column, back: 1);
        for (var row = Size - 2; row >= 0; row--)
            for (var column = Size - 2; column > 0; column--) Learn(row * Size + column, back: -1);

        void Learn(int i, int back)
        {
            var before = i - back * Size;
            var nearest = Math.Min(Math.Min(_toDusk[before - 1], _toDusk[before]), Math.Min(_toDusk[before + 1], _toDusk[i - back]));
            _toDusk[i] = (ushort)Math.Min(_toDusk[i], nearest + 1);
        }
    }

    private static byte ToByte(float part) => (byte)(Math.Clamp(part, 0, 1) * 255);

    private void Soften(int radius)
    {
        Soften(_darkness, _softer, 1, Size, radius);
        Soften(_softer, _darkness, Size, 1, radius);
    }

    /// <summary>A box blur along one axis.</summary>
    private static void Soften(float[] from, float[] to, int step, int line, int radius)
    {
        for (var start = 0; start < Size * line; start += line)
        {
            float At(int i) => from[start + Math.Clamp(i, 0, Size - 1) * step];
            var sum = 0f;
            for (var i = -radius; i < radius; i++) sum += At(i);
            for (var i = 0; i < Size; i++)
            {
                to[start + i * step] = sum / (radius * 2);
                sum += At(i + radius) - At(i - radius);
            }
        }
    }

    public void ClearFeet()
    {
        if (_hasFeet) for (var i = 1; i < _pixels.Length; i += 4) _pixels[i] = 0;
        _hasFeet = false;
        Texture.Changed(new(0, 0, Size, Size));
    }

    /// <summary>
    /// Adds the ambient shade around a model that covers a rectangle in its local space. A building's shade is darker, because
    /// <see cref="IsBuilt"/> tells buildings from trees by it: grass grows under a tree, but not in a house.
    /// </summary>
    public void AddFoot(in Foot foot, in Matrix4x4 place, bool isBuilding)
    {
        const float reach = 2;
        var strongest = isBuilding ? BuildingShade : PlantShade;
        _hasFeet = true;
        if (!Matrix4x4.Invert(place, out var toFoot)) return;
        var scale = place.X.AsVector3().Length();
        var center = Vector3.Transform(new(foot.Center.X, 0, foot.Center.Y), place);
        var far = foot.Half.Length() * scale + reach;
        var (left, right) = (Pixel(center.X - far), Pixel(center.X + far));
        for (var row = Pixel(center.Z - far); row <= Pixel(center.Z + far); row++)
            for (var column = left; column <= right; column++)
            {
                var (x, z) = PlaceOf(column, row);
                var at = Vector3.Transform(new(x, center.Y, z), toFoot);
                var outside = Vector2.Max(Vector2.Abs(new Vector2(at.X, at.Z) - foot.Center) - foot.Half, Vector2.Zero).Length() * scale;
                if (outside >= reach) continue;
                ref var pixel = ref _pixels[(row * Size + column) * 4 + 1];
                pixel = Math.Max(pixel, (byte)(MathF.Exp(-outside * 2.2f) * strongest));
            }
    }

    /// <summary>Whether a building stands at this place.</summary>
    public bool IsBuilt(Vector3 place) => _pixels[(Pixel(place.Z) * Size + Pixel(place.X)) * 4 + 1] > PlantShade;

    private static int Edge(float place) => Math.Clamp((int)MathF.Round((place + Width / 2) / PixelWidth), 0, Size);

    private static (float X, float Z) PlaceOf(int column, int row) =>
        ((column + 0.5f) * PixelWidth - Width / 2, (row + 0.5f) * PixelWidth - Width / 2);

    private static int Pixel(float place) => Math.Clamp((int)((place + Width / 2) / PixelWidth), 0, Size - 1);

    private readonly record struct Patch(IReadOnlyList<Vector2> Squares, Vector2 Size, Matrix4x4 Place, float Thickness, float RollsBelow);
}

/// <summary>The part of a model that touches the ground: a rectangle in its local space.</summary>
internal readonly record struct Foot(Vector2 Center, Vector2 Half)
{
    public bool IsEmpty => Half == Vector2.Zero;
}
