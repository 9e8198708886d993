using System.Diagnostics;
using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Raylib_cs;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws what the canvases look like, as it stands.</summary>
internal sealed class UiPainter(PictureStore pictures, ProgramStore programs)
{
    private static readonly Material _usual = Shader.Find("Ui/Picture").Plain;

    // How long a frame waits for pictures that were given back. What takes longer comes with the next one, while its screen fades in.
    private static readonly TimeSpan _patience = TimeSpan.FromMilliseconds(20);

    private readonly ShaderValues _frame = new(), _shared = new();
    private readonly DynamicTriangles<UiVertex> _triangles = new(Describe);

    public void Draw(UiDrawList list, int width, int height, bool isPatient)
    {
        if (list.Batches.IsEmpty) return;
        // All first, so that they are read side by side.
        foreach (var batch in list.Batches) if (batch.Texture is { } picture) pictures.Prepare(picture);
        var patience = _patience;
        Rlgl.DrawRenderBatchActive();
        _triangles.Upload(list.Vertices, list.Indices);
        _frame.Set(FrameNames.ViewProjection, Matrix4x4.CreateScale(2f / width, 2f / height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        // First, since the library lets go of the program when it changes the mode.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Material? material = null;
        Rlgl.EnableScissorTest();
        foreach (var batch in list.Batches)
        {
            // Whole pixels, and none that is only half inside.
            var (left, bottom) = ((int)MathF.Ceiling(batch.Clip.Min.X), (int)MathF.Ceiling(batch.Clip.Min.Y));
            var (right, top) = ((int)MathF.Floor(batch.Clip.Max.X), (int)MathF.Floor(batch.Clip.Max.Y));
            if (right <= left || top <= bottom) continue;
            if (!isPatient && IsLate(batch.Texture, ref patience)) continue;
            Rlgl.Scissor(left, bottom, right - left, top - bottom);
            if (material != (batch.Material ?? _usual)) programs.Use(material = batch.Material ?? _usual, _frame, _shared);
            Rlgl.EnableTexture(pictures.IdOf(batch.Texture));
            _triangles.Draw(batch.FirstIndex, batch.IndexCount);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>Brings back a picture that was given back, and takes the time for it off the frame's patience.</summary>
    private bool IsLate(Texture? picture, ref TimeSpan patience)
    {
        if (picture is null || !pictures.IsForgotten(picture)) return false;
        if (patience <= TimeSpan.Zero) return true;
        var start = Stopwatch.GetTimestamp();
        var isAtHand = pictures.IsAtHand(picture, patience);
        if (isAtHand) pictures.IdOf(picture);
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
