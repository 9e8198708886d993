using Moxa.Engine.Drawing;

namespace Moxa.Desktop.Drawing;

/// <summary>Tells which textures to drop: the least recently used of those that can be read again from their files.</summary>
internal sealed class TextureCache
{
    // For this long after its last use, a texture isn't dropped: it may have been prepared for a coming frame, or belong to
    // something that blinks.
    private const float SecondsInUse = 1;

    private readonly Dictionary<Texture, double> _lastUse = [];
    private readonly HashSet<string?> _dropped = [];

    /// <summary>The time of the last finished frame, in seconds.</summary>
    public double Now { get; set; }

    public void Use(Texture texture) => _lastUse[texture] = Now;

    /// <summary>Whether a texture was ever dropped.</summary>
    public bool HasDropped(Texture texture) => _dropped.Contains(texture.File);

    /// <summary>
    /// Removes and returns the least recently used texture if the textures that aren't in use take more than
    /// <paramref name="spareBytes"/> together; otherwise returns null.
    /// </summary>
    public Texture? Drop(long spareBytes)
    {
        var (oldest, oldestUse) = (default(Texture), double.MaxValue);
        foreach (var (texture, use) in _lastUse)
        {
            if (use > Now - SecondsInUse) continue;
            spareBytes -= BytesOf(texture);
            if (use < oldestUse) (oldest, oldestUse) = (texture, use);
        }
        if (spareBytes >= 0 || oldest is null) return null;
        _lastUse.Remove(oldest);
        _dropped.Add(oldest.File);
        return oldest;
    }

    // Mipmaps take a third more.
    private static long BytesOf(Texture texture) => texture.Width * texture.Height * 4L * 4 / 3;
}
