using System.Buffers.Binary;
using StbImageSharp;

namespace Moxa.Engine.Drawing;

/// <summary>
/// A picture that the graphics card can show. <see cref="Pixels"/> is empty if the pixels come from a file or are drawn on the graphics
/// card, by a camera for instance. Otherwise it has four bytes for each pixel (R, G, B, A, multiplied by alpha), row by row from the top.
/// The graphics upload the area <see cref="Dirty"/> and then call <see cref="MarkUploaded"/>.
/// </summary>
public sealed class Texture
{
    public Texture(string name, int width, int height, byte[]? pixels = null)
    {
        if (pixels is not null && pixels.Length != width * height * 4)
            throw new ArgumentException($"The picture {name} has {pixels.Length} bytes and needs {width * height * 4}.", nameof(pixels));
        (Name, Width, Height, Pixels) = (name, width, height, pixels ?? []);
        if (pixels is not null) Dirty = new(0, 0, width, height);
    }

    /// <summary>Opens a PNG file. Only its size is read here: the graphics read the pixels from the file when they need them.</summary>
    /// <param name="isSprite">
    /// True for pictures on screens and sprites, whose colours are multiplied by their alpha. The colours of other textures aren't,
    /// because the alpha there may mean something else.
    /// </param>
    /// <param name="widest">A picture that is wider is halved until it fits.</param>
    public static Texture Open(string file, bool isSprite = false, int widest = int.MaxValue)
    {
        var (width, height) = ReadSize(file);
        while (width > widest) (width, height) = (width / 2, height / 2);
        return new(Path.GetFileNameWithoutExtension(file), width, height) { File = file, IsSprite = isSprite };
    }

    /// <summary>Reads a PNG or JPEG picture for screens that isn't in a file, such as a download.</summary>
    public static Texture Decode(string name, byte[] picture)
    {
        var image = ImageResult.FromMemory(picture, ColorComponents.RedGreenBlueAlpha);
        Premultiply(image.Data);
        return new(name, image.Width, image.Height, image.Data);
    }

    /// <summary>Multiplies the colours of pixels (R, G, B, A) by their alpha.</summary>
    public static void Premultiply(Span<byte> pixels)
    {
        for (var i = 0; i < pixels.Length; i += 4)
        {
            var alpha = pixels[i + 3];
            if (alpha == 255) continue;
            for (var part = i; part < i + 3; part++) pixels[part] = (byte)((pixels[part] * alpha + 127) / 255);
        }
    }

    /// <summary>The file that the graphics read the pixels from, or null.</summary>
    public string? File { get; private init; }
    public bool IsSprite { get; private init; }

    public string Name { get; }
    public int Width { get; }
    public int Height { get; }
    public byte[] Pixels { get; }

    /// <summary>
    /// Whether reading the picture takes longer than a frame. The code that shows such a sprite has to prepare it in time and to release it
    /// afterwards. Smaller sprites are prepared when they are loaded, and may be dropped when nobody shows them.
    /// </summary>
    public bool IsLarge => Width * Height > 1024 * 1024;

    /// <summary>What changed since the last upload, in pixels from the top left; empty when nothing did.</summary>
    public PixelArea Dirty { get; private set; }

    /// <summary>The state that <see cref="IGraphics"/> keeps for the texture, such as its handle on the graphics card.</summary>
    public object? Handle { get; private set; }

    /// <summary>Frees the texture's memory on the graphics card. Pixels that existed only there are lost.</summary>
    public void Release()
    {
        (Handle as IDisposable)?.Dispose();
        Handle = null;
    }

    public void Changed(PixelArea area) => Dirty = Dirty.IsEmpty ? area : Dirty.Union(area);

    public void MarkUploaded(object handle)
    {
        Handle = handle;
        Dirty = default;
    }

    private static (int Width, int Height) ReadSize(string file)
    {
        Span<byte> head = stackalloc byte[24];
        using (var stream = System.IO.File.OpenRead(file)) stream.ReadExactly(head);
        if (!head[1..].StartsWith("PNG"u8)) throw new InvalidDataException($"{file} is no PNG picture.");
        return (BinaryPrimitives.ReadInt32BigEndian(head[16..]), BinaryPrimitives.ReadInt32BigEndian(head[20..]));
    }
}

/// <summary>A rectangle of pixels in a picture. X and Y count from the picture's top left corner.</summary>
public readonly record struct PixelArea(int X, int Y, int Width, int Height)
{
    public bool IsEmpty => Width <= 0 || Height <= 0;

    public PixelArea Union(PixelArea other)
    {
        var x = Math.Min(X, other.X);
        var y = Math.Min(Y, other.Y);
        return new(x, y, Math.Max(X + Width, other.X + other.Width) - x, Math.Max(Y + Height, other.Y + other.Height) - y);
    }
}
