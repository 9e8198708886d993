using System.Numerics;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>A picture on the graphics card that can be drawn into, and stretched over the window.</summary>
internal sealed class Canvas : IDisposable
{
    private RenderTexture2D _target;

    public uint Buffer => _target.Id;
    public uint Picture => _target.Texture.Id;
    public int Width => _target.Texture.Width;
    public int Height => _target.Texture.Height;

    /// <summary>Makes room for a picture of this size; what was drawn before is lost if it had another.</summary>
    public void Resize(int width, int height)
    {
        if (Buffer != 0 && (width, height) == (Width, Height)) return;
        Dispose();
        _target = Raylib.LoadRenderTexture(width, height);
        Raylib.SetTextureFilter(_target.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(_target.Texture, TextureWrap.Clamp);
    }

    public void Stretch(int width, int height)
    {
        // Whatever stayed half transparent in the picture is meant to be seen as it is.
        Rlgl.DisableColorBlend();
        Raylib.DrawTexturePro(_target.Texture, new(0, 0, Width, -Height), new(0, 0, width, height), Vector2.Zero, 0, Color.White);
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
    }

    public Image Read() => Raylib.LoadImageFromTexture(_target.Texture);

    public void Dispose()
    {
        if (Buffer != 0) Raylib.UnloadRenderTexture(_target);
        _target = default;
    }
}
