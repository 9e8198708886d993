using System.Numerics;
using System.Runtime.InteropServices;
using Moxa.Engine;
using Moxa.Engine.Space;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>
/// The depth of the scene as seen from the sun. Static objects are drawn only when one of them has changed or the camera has moved on;
/// moving ones are added to a copy of that map in every frame.
/// </summary>
internal sealed partial class ShadowMap(int size)
{
    private readonly Buffer _static = new(size);
    private readonly Buffer _all = new(size);
    private (int Version, Vector3 Center, float Width, Vector3 ToSun) _drawn;

    public uint TextureId => _all.TextureId;

    /// <summary>From world space to the sun's clip space.</summary>
    public Matrix4x4 Matrix { get; private set; }

    public void Draw(World world, Scenery scenery, Painter painter, Vector3 toSun, Vector3 center, float width)
    {
        // Width and center change in steps, so that the static part stays valid while the camera moves a little.
        width = MathF.Pow(1.25f, MathF.Ceiling(MathF.Log(width * 1.1f, 1.25f)));
        var step = width / 16;
        center = new(MathF.Round(center.X / step) * step, 0, MathF.Round(center.Z / step) * step);

        var wanted = (scenery.StaticVersion, center, width, toSun);
        var isFresh = wanted == _drawn;
        if (!isFresh)
        {
            _drawn = wanted;
            Matrix = Look(center + toSun * 60, center) * Flat(width, 1, 130);
        }
        painter.Frame.Set(FrameUniforms.ViewProjection, Matrix);
        Rlgl.DrawRenderBatchActive();
        if (!isFresh) Draw(_static, Cast.StaticShadows, clear: true);
        Copy(_static, _all);
        Draw(_all, Cast.MovingShadows, clear: false);
        Rlgl.DisableFramebuffer();

        void Draw(Buffer buffer, Cast cast, bool clear)
        {
            Rlgl.EnableFramebuffer(buffer.Id);
            Rlgl.Viewport(0, 0, size, size);
            if (clear) Rlgl.ClearScreenBuffers();
            scenery.Collect(world, Matrix, size, Layers.All, cast);
            painter.Draw(scenery, world.ShaderGlobals, shadowMap: true);
        }
    }

    private void Copy(Buffer from, Buffer to)
    {
        const uint read = 0x8CA8, draw = 0x8CA9;
        const int depth = 0x100;
        Rlgl.BindFramebuffer(read, from.Id);
        Rlgl.BindFramebuffer(draw, to.Id);
        rlBlitFramebuffer(0, 0, size, size, 0, 0, size, size, depth);
    }

    private static Matrix4x4 Look(Vector3 from, Vector3 at) =>
        Matrix4x4.Invert(Matrix4x4.CreateFromQuaternion(Angles.LookRotation(at - from)) * Matrix4x4.CreateTranslation(from), out var view)
            ? view : Matrix4x4.Identity;

    /// <summary>An orthographic projection.</summary>
    private static Matrix4x4 Flat(float width, float near, float far) => new(
        2 / width, 0, 0, 0,
        0, 2 / width, 0, 0,
        0, 0, 2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);

    // The package Raylib-cs declares this function without its parameters.
    [LibraryImport(Rlgl.NativeLibName)]
    private static partial void rlBlitFramebuffer(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int what);

    private sealed class Buffer
    {
        public Buffer(int size)
        {
            Id = Rlgl.LoadFramebuffer();
            TextureId = Rlgl.LoadTextureDepth(size, size, false);
            Rlgl.FramebufferAttach(Id, TextureId, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        }

        public uint Id { get; }
        public uint TextureId { get; }
    }
}
