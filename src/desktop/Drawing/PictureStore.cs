using Moxa.Engine.Drawing;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Keeps the pictures on the graphics card like those of the game.</summary>
internal sealed unsafe class PictureStore
{
    /// <summary>The graphics card's name for a picture; a white one when there is none.</summary>
    public uint IdOf(Texture? picture)
    {
        if (picture is null) return Rlgl.GetTextureIdDefault();
        // A picture may outlive a window and its graphics card's memory.
        if (picture.Handle is not Uploaded uploaded || uploaded.Store != this)
        {
            uploaded = new(this, picture.File is { } file ? FromFile(file) : FromPixels(picture));
            picture.MarkUploaded(uploaded);
        }
        else if (!picture.Dirty.IsEmpty) Update(picture, uploaded);
        return uploaded.Id;
    }

    /// <summary>What to draw into, for a picture that is made on the graphics card; it may be finer there than it says.</summary>
    public Canvas CanvasOf(Texture picture, int fineness = 1)
    {
        if (picture.Handle is Uploaded { Canvas: { } known } uploaded && uploaded.Store == this) return known;
        var canvas = new Canvas();
        canvas.Resize(picture.Width * fineness, picture.Height * fineness);
        picture.MarkUploaded(new Uploaded(this, canvas.Picture) { Canvas = canvas });
        return canvas;
    }

    private static uint FromFile(string file)
    {
        var texture = Raylib.LoadTexture(file);
        if (texture.Id == 0) throw new InvalidDataException($"The picture {file} can't be read.");
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        return texture.Id;
    }

    private static uint FromPixels(Texture picture)
    {
        fixed (byte* pixels = picture.Pixels)
        {
            var id = Rlgl.LoadTexture(pixels, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            int copies;
            if (picture.Shrinks) Rlgl.GenTextureMipmaps(id, picture.Width, picture.Height, PixelFormat.UncompressedR8G8B8A8, &copies);
            Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, picture.Shrinks ? Rlgl.TEXTURE_FILTER_MIP_LINEAR : Rlgl.TEXTURE_FILTER_LINEAR);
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

    private sealed record Uploaded(PictureStore Store, uint Id) : IDisposable
    {
        public Canvas? Canvas { get; init; }

        public void Dispose()
        {
            if (Canvas is not null) Canvas.Dispose();
            else Rlgl.UnloadTexture(Id);
        }
    }
}
