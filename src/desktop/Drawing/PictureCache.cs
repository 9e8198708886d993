using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Knows when pictures that can be read again were last used, and so which of them to give back first.</summary>
internal sealed class PictureCache
{
    // What was asked for a moment ago is about to be shown, or blinks.
    private const float SecondsInUse = 1;

    private readonly Dictionary<Texture, double> _lastUse = [];
    private readonly HashSet<string?> _dropped = [];

    /// <summary>In seconds.</summary>
    public double Now { get; set; }

    public void Use(Texture picture) => _lastUse[picture] = Now;

    /// <summary>Whether a picture was ever dropped.</summary>
    public bool HasDropped(Texture picture) => _dropped.Contains(picture.File);

    /// <summary>Takes out the picture that was used longest ago, if those that aren't in use take more than so many bytes.</summary>
    public Texture? Drop(long spareBytes)
    {
        var (oldest, oldestUse) = (default(Texture), double.MaxValue);
        foreach (var (picture, use) in _lastUse)
        {
            if (use > Now - SecondsInUse) continue;
            spareBytes -= BytesOf(picture);
            if (use < oldestUse) (oldest, oldestUse) = (picture, use);
        }
        if (spareBytes >= 0 || oldest is null) return null;
        _lastUse.Remove(oldest);
        _dropped.Add(oldest.File);
        return oldest;
    }

    // Its smaller copies take a third more.
    private static long BytesOf(Texture picture) => picture.Width * picture.Height * 4L * 4 / 3;
}
