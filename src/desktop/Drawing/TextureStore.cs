using System.Diagnostics.CodeAnalysis;
using Moxa.Engine.Drawing;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Reads the game's textures, uploads them to the graphics card, and gives back those that nobody shows.</summary>
internal sealed unsafe class TextureStore : IDisposable
{
    // Files that are being read, or were read and not uploaded yet.
    private readonly Dictionary<(string?, int, bool), Task<Image>> _files = [];
    private readonly TextureCache _cache = new();

    /// <summary>At most this many bytes of textures are kept although nobody shows them.</summary>
    public long SpareBytes { get; set; } = 256 << 20;

    /// <summary>Begins to read a texture's file in the background.</summary>
    public void Prepare(Texture texture)
    {
        if (texture.File is null) return;
        if (texture is { IsSprite: true, IsLarge: false }) _cache.Use(texture);
        if (IsUploaded(texture)) return;
        if (!IsWaiting(texture)) _files[KeyOf(texture)] = Read(texture);
        if ((texture.Handle as Reading)?.Store != this) texture.MarkUploaded(new Reading(this, texture));
    }

    /// <summary>
    /// Whether a texture is uploaded, or its file can be read within this time. If not, reading goes on in the background. Each
    /// call counts as a use of the texture: the least recently used textures are dropped first.
    /// </summary>
    public bool IsAtHand(Texture texture, TimeSpan patience = default)
    {
        _cache.Use(texture);
        Prepare(texture);
        return IsUploaded(texture) || _files[KeyOf(texture)].Wait(patience);
    }

    public static bool IsUploaded(Texture texture) => IsKnown(texture, out _);

    /// <summary>Whether a texture is being read, or was read and not uploaded yet.</summary>
    public bool IsWaiting(Texture texture) => _files.ContainsKey(KeyOf(texture));

    /// <summary>Whether a texture was dropped from the cache and is not uploaded again yet.</summary>
    public bool IsForgotten(Texture texture) => !IsUploaded(texture) && _cache.HasDropped(texture);

    /// <summary>After each frame: drops the least recently used textures until the spare ones fit into <see cref="SpareBytes"/>.</summary>
    public void EndFrame(double time)
    {
        while (_cache.Drop(SpareBytes) is { } texture) texture.Release();
        _cache.Now = time;
    }

    /// <summary>The OpenGL name of a texture, which is uploaded if necessary. Null stands for a white one.</summary>
    public uint IdOf(Texture? texture)
    {
        if (texture is null) return Rlgl.GetTextureIdDefault();
        Prepare(texture);
        if (!IsKnown(texture, out var uploaded))
        {
            uploaded = new(texture.File is null ? FromPixels(texture) : FromFile(texture));
            texture.MarkUploaded(uploaded);
        }
        else if (!texture.Dirty.IsEmpty) Update(texture, uploaded);
        return uploaded.Id;
    }

    /// <summary>The render target behind a texture that the game draws into.</summary>
    /// <param name="fineness">Pixels of the target for each pixel of the texture, in width and in height.</param>
    public static RenderTarget RenderTargetOf(Texture texture, float fineness = 1)
    {
        if (IsKnown(texture, out var uploaded) && uploaded.RenderTarget is { } known) return known;
        var target = new RenderTarget();
        target.Resize((int)MathF.Ceiling(texture.Width * fineness), (int)MathF.Ceiling(texture.Height * fineness));
        texture.MarkUploaded(new Uploaded(target.TextureId) { RenderTarget = target });
        return target;
    }

    /// <summary>Frees images that were read but not uploaded. Uploaded textures are freed together with the window.</summary>
    public void Dispose()
    {
        foreach (var file in _files.Values) Unload(file);
        _files.Clear();
    }

    // One file may be wanted in two sizes, and as a sprite as well as for a model.
    private static (string?, int, bool) KeyOf(Texture texture) => (texture.File, texture.Width, texture.IsSprite);

    // A texture may outlive the window that it was uploaded for.
    private static bool IsKnown(Texture texture, [NotNullWhen(true)] out Uploaded? uploaded)
    {
        uploaded = texture.Handle as Uploaded;
        return uploaded is { IsThere: true };
    }

    private static Task<Image> Read(Texture texture) => Task.Run(() =>
    {
        var image = Raylib.LoadImage(texture.File!);
        if (image.Data == null) throw new InvalidDataException($"The texture {texture.File} can't be read.");
        if ((image.Width, image.Height) != (texture.Width, texture.Height)) Raylib.ImageResize(ref image, texture.Width, texture.Height);
        var isClear = texture.IsSprite && image.Format != PixelFormat.UncompressedR8G8B8;
        if (isClear) Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        // Make the mipmaps before premultiplying the colours: the library expects straight alpha. Otherwise edges would be too bright.
        Raylib.ImageMipmaps(ref image);
        if (isClear) Texture.Premultiply(PixelsOf(image));
        return image;
    });

    // Frees an image as soon as it has been read.
    private static void Unload(Task<Image> file) =>
        file.ContinueWith(static read => Raylib.UnloadImage(read.Result), TaskContinuationOptions.OnlyOnRanToCompletion);

    /// <summary>The pixels of all mipmaps.</summary>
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

    private uint FromFile(Texture texture)
    {
        _files.Remove(KeyOf(texture), out var file);
        var image = file!.GetAwaiter().GetResult();
        var loaded = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.SetTextureFilter(loaded, TextureFilter.Trilinear);
        if (texture.IsSprite) Raylib.SetTextureWrap(loaded, TextureWrap.Clamp);
        return loaded.Id;
    }

    private static uint FromPixels(Texture texture)
    {
        fixed (byte* pixels = texture.Pixels)
        {
            var id = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
            return id;
        }
    }

    // Uploads whole rows, because the library can't update a part of a row.
    private static void Update(Texture texture, Uploaded uploaded)
    {
        var area = texture.Dirty;
        fixed (byte* pixels = texture.Pixels)
            Rlgl.UpdateTexture(uploaded.Id, 0, area.Y, texture.Width, area.Height, PixelFormat.UncompressedR8G8B8A8,
                pixels + area.Y * texture.Width * 4);
        texture.MarkUploaded(uploaded);
    }

    /// <summary>The handle of a texture that was never uploaded: releasing it frees the image that was read.</summary>
    private sealed record Reading(TextureStore Store, Texture Picture) : IDisposable
    {
        public void Dispose()
        {
            if (Store._files.Remove(KeyOf(Picture), out var file)) Unload(file);
        }
    }

    private sealed class Uploaded(uint id) : GpuResource
    {
        public uint Id { get; } = id;
        public RenderTarget? RenderTarget { get; init; }

        protected override void Free()
        {
            if (RenderTarget is not null) RenderTarget.Dispose();
            else Rlgl.UnloadTexture(Id);
        }
    }
}
