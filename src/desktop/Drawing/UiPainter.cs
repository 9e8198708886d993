using System.Diagnostics;
using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Raylib_cs;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws the triangles of all canvases.</summary>
internal sealed class UiPainter(TextureStore textures, ProgramStore programs)
{
    private static readonly Material _usual = Shader.Find("Ui/Picture").Plain;

    // How long a frame waits for textures that were dropped from the cache. The rest appear later, while their screen fades in.
    private static readonly TimeSpan _patience = TimeSpan.FromMilliseconds(20);

    private readonly ShaderValues _frame = new(), _shared = new();
    private readonly DynamicTriangles<UiVertex> _triangles = new(Describe);

    public void Draw(UiDrawList list, int width, int height, bool waitsForTextures)
    {
        if (list.Batches.IsEmpty) return;
        // Prepare all textures first, so that their files are read in parallel.
        foreach (var batch in list.Batches) if (batch.Texture is { } texture) textures.Prepare(texture);
        var patience = _patience;
        Rlgl.DrawRenderBatchActive();
        _triangles.Upload(list.Vertices, list.Indices);
        _frame.Set(FrameUniforms.ViewProjection, Matrix4x4.CreateScale(2f / width, 2f / height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        // Change the blend mode before binding the shader, because the library unbinds the shader at each change.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Material? material = null;
        Rlgl.EnableScissorTest();
        foreach (var batch in list.Batches)
        {
            // The clip rectangle, rounded inwards to whole pixels.
            var (left, bottom) = ((int)MathF.Ceiling(batch.Clip.Min.X), (int)MathF.Ceiling(batch.Clip.Min.Y));
            var (right, top) = ((int)MathF.Floor(batch.Clip.Max.X), (int)MathF.Floor(batch.Clip.Max.Y));
            if (right <= left || top <= bottom) continue;
            if (!waitsForTextures && IsLate(batch.Texture, ref patience)) continue;
            Rlgl.Scissor(left, bottom, right - left, top - bottom);
            if (material != (batch.Material ?? _usual)) programs.Use(material = batch.Material ?? _usual, _frame, _shared);
            Rlgl.EnableTexture(textures.IdOf(batch.Texture));
            _triangles.Draw(batch.FirstIndex, batch.IndexCount);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Whether a dropped texture can't be uploaded again within the time that the frame has left for waiting.</summary>
    private bool IsLate(Texture? texture, ref TimeSpan patience)
    {
        if (texture is null || !textures.IsForgotten(texture)) return false;
        if (patience <= TimeSpan.Zero) return true;
        var start = Stopwatch.GetTimestamp();
        var isAtHand = textures.IsAtHand(texture, patience);
        if (isAtHand) textures.IdOf(texture);
        patience -= Stopwatch.GetElapsedTime(start);
        return !isAtHand;
    }

    private static unsafe void Describe()
    {
        Vertices.Attribute(0, 2, Rlgl.FLOAT, sizeof(UiVertex), 0);
        Vertices.Attribute(1, 2, Rlgl.FLOAT, sizeof(UiVertex), 8);
        Vertices.Attribute(3, 4, Rlgl.UNSIGNED_BYTE, sizeof(UiVertex), 16);
    }
}
