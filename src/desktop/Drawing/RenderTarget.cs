using System.Numerics;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>A texture with its framebuffer. It can be drawn into, and stretched over the window.</summary>
internal sealed class RenderTarget : IDisposable
{
    private RenderTexture2D _target;

    public uint Buffer => _target.Id;
    public uint TextureId => _target.Texture.Id;
    public int Width => _target.Texture.Width;
    public int Height => _target.Texture.Height;

    /// <summary>Allocates the texture anew if it has another size; what was drawn before is lost then.</summary>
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
        // Pixels that are half transparent are copied as they are, and not blended with the window.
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
