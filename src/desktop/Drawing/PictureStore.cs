using System.Diagnostics.CodeAnalysis;
using Moxa.Engine.Drawing;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Keeps the pictures on the graphics card like those of the game.</summary>
internal sealed unsafe class PictureStore : IDisposable
{
    // What was read and not yet shown.
    private readonly Dictionary<(string?, int, bool), Task<Image>> _files = [];
    private readonly PictureCache _cache = new();

    /// <summary>Bytes of pictures that are kept although nobody shows them.</summary>
    public long SpareBytes { get; set; } = 256 << 20;

    /// <summary>Begins to read a picture's file in the background.</summary>
    public void Prepare(Texture picture)
    {
        if (picture.File is null) return;
        if (picture is { IsSprite: true, IsLarge: false }) _cache.Use(picture);
        if (IsUploaded(picture)) return;
        if (!IsWaiting(picture)) _files[KeyOf(picture)] = Read(picture);
        if ((picture.Handle as Reading)?.Store != this) picture.MarkUploaded(new Reading(this, picture));
    }

    /// <summary>
    /// Whether a picture that one can do without is there within so much time. If not, it soon is. It is kept only while it is asked for.
    /// </summary>
    public bool IsAtHand(Texture picture, TimeSpan patience = default)
    {
        _cache.Use(picture);
        Prepare(picture);
        return IsUploaded(picture) || _files[KeyOf(picture)].Wait(patience);
    }

    public static bool IsUploaded(Texture picture) => IsKnown(picture, out _);

    /// <summary>Whether a picture is being read, or was read and not yet shown.</summary>
    public bool IsWaiting(Texture picture) => _files.ContainsKey(KeyOf(picture));

    /// <summary>Whether a picture was given back, and is not on the graphics card again yet.</summary>
    public bool IsForgotten(Texture picture) => !IsUploaded(picture) && _cache.HasDropped(picture);

    /// <summary>After each frame: gives back the pictures that nobody has shown for longest, as far as they take too much room.</summary>
    public void EndFrame(double time)
    {
        while (_cache.Drop(SpareBytes) is { } picture) picture.Release();
        _cache.Now = time;
    }

    /// <summary>The graphics card's name for a picture; a white one when there is none.</summary>
    public uint IdOf(Texture? picture)
    {
        if (picture is null) return Rlgl.GetTextureIdDefault();
        Prepare(picture);
        if (!IsKnown(picture, out var uploaded))
        {
            uploaded = new(picture.File is null ? FromPixels(picture) : FromFile(picture));
            picture.MarkUploaded(uploaded);
        }
        else if (!picture.Dirty.IsEmpty) Update(picture, uploaded);
        return uploaded.Id;
    }

    /// <summary>What to draw into, for a picture that is made on the graphics card; it may be finer or coarser there than it says.</summary>
    public static Canvas CanvasOf(Texture picture, float fineness = 1)
    {
        if (IsKnown(picture, out var uploaded) && uploaded.Canvas is { } known) return known;
        var canvas = new Canvas();
        canvas.Resize((int)MathF.Ceiling(picture.Width * fineness), (int)MathF.Ceiling(picture.Height * fineness));
        picture.MarkUploaded(new Uploaded(canvas.Picture) { Canvas = canvas });
        return canvas;
    }

    /// <summary>What lies on the graphics card goes with the window; what never got there has to be given back.</summary>
    public void Dispose()
    {
        foreach (var file in _files.Values) Unload(file);
        _files.Clear();
    }

    // One file may be wanted in two sizes, and for a screen as well as for a model.
    private static (string?, int, bool) KeyOf(Texture picture) => (picture.File, picture.Width, picture.IsSprite);

    // A picture may outlive a window and its graphics card's memory.
    private static bool IsKnown(Texture picture, [NotNullWhen(true)] out Uploaded? uploaded)
    {
        uploaded = picture.Handle as Uploaded;
        return uploaded is { IsThere: true };
    }

    private static Task<Image> Read(Texture picture) => Task.Run(() =>
    {
        var image = Raylib.LoadImage(picture.File!);
        if (image.Data == null) throw new InvalidDataException($"The picture {picture.File} can't be read.");
        if ((image.Width, image.Height) != (picture.Width, picture.Height)) Raylib.ImageResize(ref image, picture.Width, picture.Height);
        var isClear = picture.IsSprite && image.Format != PixelFormat.UncompressedR8G8B8;
        if (isClear) Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        // The smaller copies with which it looks smooth from afar. The library can only make them of colours that aren't multiplied yet, or edges shine.
        Raylib.ImageMipmaps(ref image);
        if (isClear) Texture.Premultiply(PixelsOf(image));
        return image;
    });

    // It may still be on its way.
    private static void Unload(Task<Image> file) =>
        file.ContinueWith(static read => Raylib.UnloadImage(read.Result), TaskContinuationOptions.OnlyOnRanToCompletion);

    /// <summary>Those of its smaller copies included.</summary>
    private static Span<byte> PixelsOf(in Image image)
    {
        var (size, width, height) = (0, image.Width, image.Height);
        for (var copies = image.Mipmaps; copies > 0; copies--)
        {
            size += width * height * 4;
            (width, height) = (Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        }
        return new(image.Data, size);
    }

    private uint FromFile(Texture picture)
    {
        _files.Remove(KeyOf(picture), out var file);
        var image = file!.GetAwaiter().GetResult();
        var texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        if (picture.IsSprite) Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
        return texture.Id;
    }

    private static uint FromPixels(Texture picture)
    {
        fixed (byte* pixels = picture.Pixels)
        {
            var id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
            return id;
        }
    }

    // Whole rows: the library can't skip pixels at the end of a row.
    private static void Update(Texture picture, Uploaded uploaded)
    {
        var area = picture.Dirty;
        fixed (byte* pixels = picture.Pixels)
            Rlgl.UpdateTexture(uploaded.Id, 0, area.Y, picture.Width, area.Height, PixelFormat.UncompressedR8G8B8A8,
                pixels + area.Y * picture.Width * 4);
        picture.MarkUploaded(uploaded);
    }

    /// <summary>The handle of a picture that was never shown: releasing it gives back what was read.</summary>
    private sealed record Reading(PictureStore Store, Texture Picture) : IDisposable
    {
        public void Dispose()
        {
            if (Store._files.Remove(KeyOf(Picture), out var file)) Unload(file);
        }
    }

    private sealed class Uploaded(uint id) : GpuResource
    {
        public uint Id { get; } = id;
        public Canvas? Canvas { get; init; }

        protected override void Free()
        {
            if (Canvas is not null) Canvas.Dispose();
            else Rlgl.UnloadTexture(Id);
        }
    }
}
