using System.Numerics;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Raylib_cs;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws what the canvases look like, as it stands.</summary>
internal sealed class UiPainter(PictureStore pictures)
{
    private readonly ShaderProgram _program = new(Shader.Find("Game/Sprite"), "", "picture");
    private readonly ShaderValues _frame = new(), _shared = new();
    private readonly DynamicTriangles<UiVertex> _triangles = new(Describe);
    private long _pass;

    public void Draw(UiDrawList list, int width, int height)
    {
        if (list.Batches.IsEmpty) return;
        Rlgl.DrawRenderBatchActive();
        _triangles.Upload(list.Vertices, list.Indices);
        _frame.Set(FrameNames.ViewProjection, Matrix4x4.CreateScale(2f / width, 2f / height, 1) * Matrix4x4.CreateTranslation(-1, -1, 0));
        // First, since the library lets go of the program when it changes the mode.
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.EnableColorBlend();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        _program.Use(++_pass, _frame, _shared);
        Rlgl.ActiveTextureSlot(ShaderProgram.PictureUnit);
        foreach (var batch in list.Batches)
        {
            if (batch.Clip is { } clip)
            {
                // Whole pixels, and none that is only half inside.
                var (left, bottom) = ((int)MathF.Ceiling(clip.Min.X), (int)MathF.Ceiling(clip.Min.Y));
                var (right, top) = ((int)MathF.Floor(clip.Max.X), (int)MathF.Floor(clip.Max.Y));
                if (right <= left || top <= bottom) continue;
                Rlgl.EnableScissorTest();
                Rlgl.Scissor(left, bottom, right - left, top - bottom);
            }
            else Rlgl.DisableScissorTest();
            Rlgl.EnableTexture(pictures.IdOf(batch.Texture));
            _triangles.Draw(batch.FirstIndex, batch.IndexCount);
        }
        Rlgl.DisableScissorTest();
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
    }

    private static unsafe void Describe()
    {
        Vertices.Attribute(0, 2, Rlgl.FLOAT, sizeof(UiVertex), 0);
        Vertices.Attribute(1, 2, Rlgl.FLOAT, sizeof(UiVertex), 8);
        Vertices.Attribute(3, 4, Rlgl.UNSIGNED_BYTE, sizeof(UiVertex), 16);
    }
}
