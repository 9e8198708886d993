using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Draws the world as its cameras see it.</summary>
internal sealed class SceneView
{
    // High, and in front of the houses.
    private static readonly Vector3 _usualSun = Vector3.Normalize(new(-0.42f, 0.80f, 0.60f));

    private readonly PictureStore _pictures;
    private readonly Scenery _scenery = new();
    private readonly Painter _painter;
    private readonly SpritePainter _sprites;
    private readonly Backdrop _backdrop;
    private readonly ShadowMap _shadows = new(2048);
    private readonly LandMap _land = new();
    private readonly Texture _detail = Texture.Open(Path.Combine(ContentFolder.Path, "textures", "Detail.png"));

    public SceneView(PictureStore pictures, Backdrop backdrop)
    {
        (_pictures, _backdrop) = (pictures, backdrop);
        _painter = new(pictures);
        _sprites = new(pictures);
    }

    /// <summary>Draws what a camera sees into the buffer that is in use.</summary>
    public void Draw(World world, Camera camera, uint buffer, int width, int height)
    {
        var toSun = _usualSun;
        foreach (var light in world.Active<Light>()) toSun = -light.Transform.Forward;
        var eye = camera.Transform.Position;
        var ahead = camera.Transform.Forward;
        var focus = ahead.Y < -0.01f && eye.Y > 0 ? eye.Y / -ahead.Y : 0;

        _scenery.WatchStillLife(world, _land);
        _shadows.Draw(world, _scenery, _painter, toSun, eye + ahead * focus, Math.Clamp(focus * 1.05f, 14, 100));

        var frame = _painter.Frame;
        var viewProjection = camera.View * camera.Projection;
        frame.Set(FrameNames.ViewProjection, viewProjection);
        frame.Set(FrameNames.Time, (float)(world.Clock.Time % 3600));
        frame.Set(FrameNames.Eye, new Vector4(eye, 0));
        frame.Set(FrameNames.Focus, focus);
        frame.Set(FrameNames.SunDirection, new Vector4(toSun, 0));
        frame.Set(FrameNames.SunMatrix, _shadows.Matrix);
        frame.Set(FrameNames.LandArea, LandMap.Area);
        // Asked for first: bringing a picture to the graphics card takes the place of another.
        var (land, detail) = (_pictures.IdOf(_land.Picture), _pictures.IdOf(_detail));
        Bind(ShaderProgram.ShadowUnit, _shadows.Picture);
        Bind(ShaderProgram.LandUnit, land);
        Bind(ShaderProgram.DetailUnit, detail);
        Rlgl.ActiveTextureSlot(0);

        if (buffer != 0) Rlgl.EnableFramebuffer(buffer);
        Rlgl.Viewport(0, 0, width, height);
        if (camera.Background is { A: > 0 } back)
            Raylib.ClearBackground(new((byte)(back.R * 255), (byte)(back.G * 255), (byte)(back.B * 255), (byte)255));
        if (camera.Backdrop is { } backdrop) _backdrop.Draw(backdrop, world.ShaderGlobals, width, height, world.Clock.Time);
        _scenery.Collect(world, viewProjection, camera.Mask, Cast.All);
        _painter.Draw(_scenery, world.ShaderGlobals, shadowMap: false);
        _sprites.Draw(world, camera, frame, world.ShaderGlobals, _scenery.Pass);
        if (buffer != 0) Rlgl.DisableFramebuffer();
    }

    private static void Bind(int unit, uint picture)
    {
        Rlgl.ActiveTextureSlot(unit);
        Rlgl.EnableTexture(picture);
    }
}
