/*
 * Covers the render target with two triangles, whose corners span clip space from -1 to 1, and
 * runs the material's shader on them with the target's size and the shared values.
 */
using System.Numerics;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Material = Moxa.Engine.Drawing.Material;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws a shader over the whole render target.</summary>
internal sealed class FullscreenPass(ProgramStore programs)
{
    private static readonly Vector2[] _corners = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];
    private static readonly ushort[] _order = [0, 1, 2, 0, 2, 3];

    private readonly DynamicTriangles<Vector2> _triangles = new(static () => Vertices.Attribute(0, 2, Rlgl.FLOAT, 8, 0));
    private readonly ShaderValues _frame = new();

    public void Draw(Material material, ShaderGlobals shared, int width, int height)
    {
        // Shapes that Raylib has batched have to be drawn before the state changes, or they would
        // come out under the wrong state.
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        _triangles.Upload(_corners, _order);
        _frame.Set(FrameUniforms.Size, new Vector4(width, height, 0, 0));
        programs.Use(material, _frame, shared.Values);
        // Depth testing is still off on return, whereas blending is switched on again.
        Rlgl.DisableDepthTest();
        _triangles.Draw(0, _order.Length);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        Rlgl.EnableColorBlend();
    }
}
