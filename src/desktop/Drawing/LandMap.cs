using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// The land from above, for the shaders: how dark it is there (red), and the shade close around what stands on it (green).
/// It is painted anew when something was built or the darkness moved.
/// </summary>
internal sealed class LandMap
{
    private const int Size = 512;
    private const float Width = 128;
    // A border of darkness is this wide, half of it on either side.
    private const float Border = 4;

    private readonly byte[] _pixels = new byte[Size * Size * 4];
    private readonly float[] _darkness = new float[Size * Size];
    private readonly Vector2[] _wander = new Vector2[Size * Size];
    private readonly List<Patch> _patches = [];
    private bool _hasFeet;

    public LandMap()
    {
        Picture = new("land", Size, Size, _pixels);
        for (var i = 3; i < _pixels.Length; i += 4) _pixels[i] = 255;
        // No straight line in nature: the map looks for the darkness a little beside each place.
        for (var row = 0; row < Size; row++)
            for (var column = 0; column < Size; column++)
            {
                var (x, z) = PlaceOf(column, row);
                _wander[row * Size + column] = new(
                    MathF.Sin(z * 0.5f) * 0.7f + MathF.Sin(z * 0.43f + 1) * 0.7f,
                    MathF.Sin(x * 0.5f) * 0.7f + MathF.Sin(x * 0.43f + 1) * 0.7f);
            }
    }

    public Texture Picture { get; }

    /// <summary>Where the map lies: x, z, 1 / width and 1 / depth.</summary>
    public static Vector4 Area => new(-Width / 2, -Width / 2, 1 / Width, 1 / Width);

    public void ShowDarkness(World world)
    {
        var (count, changed) = (0, false);
        foreach (var mist in world.Active<Mist>())
        {
            var place = mist.Transform;
            var patch = new Patch(new(place.Position.X, place.Position.Z), mist.Size * new Vector2(place.Scale.X, place.Scale.Z) / 2, mist.Thickness);
            changed |= count >= _patches.Count || _patches[count] != patch;
            if (count < _patches.Count) _patches[count] = patch;
            else _patches.Add(patch);
            count++;
        }
        if (!changed && count == _patches.Count) return;
        _patches.RemoveRange(count, _patches.Count - count);

        Array.Clear(_darkness);
        foreach (var (center, half, thickness) in _patches)
        {
            var reach = half + new Vector2(Border / 2 + 1.5f);
            var (left, top, right, bottom) = PixelsOf(center - reach, center + reach);
            for (var row = top; row <= bottom; row++)
                for (var column = left; column <= right; column++)
                {
                    var i = row * Size + column;
                    var (x, z) = PlaceOf(column, row);
                    var inside = half - Vector2.Abs(new Vector2(x, z) + _wander[i] - center);
                    _darkness[i] += thickness * Soft(inside.X) * Soft(inside.Y);
                }
        }
        for (var i = 0; i < _darkness.Length; i++) _pixels[i * 4] = (byte)(Math.Min(_darkness[i], 1) * 255);
        Picture.Changed(new(0, 0, Size, Size));
    }

    public void ClearFeet()
    {
        if (_hasFeet) for (var i = 1; i < _pixels.Length; i += 4) _pixels[i] = 0;
        _hasFeet = false;
        Picture.Changed(new(0, 0, Size, Size));
    }

    /// <summary>Adds the shade around something whose foot covers a rectangle of its own space.</summary>
    public void AddFoot(in Foot foot, in Matrix4x4 place)
    {
        const float reach = 2;
        _hasFeet = true;
        if (!Matrix4x4.Invert(place, out var toFoot)) return;
        var scale = place.X.AsVector3().Length();
        var center = Vector3.Transform(new(foot.Center.X, 0, foot.Center.Y), place);
        var far = new Vector2(foot.Half.Length() * scale + reach);
        var (left, top, right, bottom) = PixelsOf(new Vector2(center.X, center.Z) - far, new Vector2(center.X, center.Z) + far);
        for (var row = top; row <= bottom; row++)
            for (var column = left; column <= right; column++)
            {
                var (x, z) = PlaceOf(column, row);
                var at = Vector3.Transform(new(x, center.Y, z), toFoot);
                var outside = Vector2.Max(Vector2.Abs(new Vector2(at.X, at.Z) - foot.Center) - foot.Half, Vector2.Zero).Length() * scale;
                if (outside >= reach) continue;
                ref var pixel = ref _pixels[(row * Size + column) * 4 + 1];
                pixel = Math.Max(pixel, (byte)(MathF.Exp(-outside * 2.2f) * 0.8f * 255));
            }
    }

    /// <summary>Whether something stands there.</summary>
    public bool IsBuilt(Vector3 place)
    {
        var (column, row, _, _) = PixelsOf(new(place.X, place.Z), new(place.X, place.Z));
        return _pixels[(row * Size + column) * 4 + 1] > 180;
    }

    private readonly record struct Patch(Vector2 Center, Vector2 Half, float Thickness);

    private static float Soft(float inside) => Math.Clamp(inside / Border + 0.5f, 0, 1);

    private static (float X, float Z) PlaceOf(int column, int row) =>
        ((column + 0.5f) / Size * Width - Width / 2, (row + 0.5f) / Size * Width - Width / 2);

    private static (int Left, int Top, int Right, int Bottom) PixelsOf(Vector2 min, Vector2 max) =>
        (Pixel(min.X), Pixel(min.Y), Pixel(max.X), Pixel(max.Y));

    private static int Pixel(float place) => Math.Clamp((int)((place / Width + 0.5f) * Size), 0, Size - 1);
}

/// <summary>What of a model touches the ground: a rectangle in its own space.</summary>
internal readonly record struct Foot(Vector2 Center, Vector2 Half)
{
    public bool IsEmpty => Half == Vector2.Zero;
}
