using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop.Drawing;

/// <summary>A framebuffer to draw into; 0 is the window.</summary>
internal readonly record struct DrawTarget(uint Buffer, int Width, int Height, bool IsUpsideDown = false);

/// <summary>Draws the world as its cameras see it.</summary>
internal sealed class SceneView
{
    /// <summary>
    /// The seconds after which the shaders' time begins again, because a float would be too coarse after some hours. For the speeds that
    /// fit this period, see TURN in globals.glsl.
    /// </summary>
    private const double ShaderPeriod = 1000 * Math.Tau;

    // The direction to the sun in a world without a light: high, and in front of the houses.
    private static readonly Vector3 _usualSun = Vector3.Normalize(new(-0.42f, 0.80f, 0.60f));

    private readonly TextureStore _textures;
    private readonly Scenery _scenery;
    private readonly Painter _painter;
    private readonly SpritePainter _sprites;
    private readonly FullscreenPass _backdrop;
    private readonly LandMap _land = new();
    private readonly Texture _noLand = new("no land", 1, 1, [0, 0, 0, 0]);
    private readonly Texture _detail = Texture.Open(Path.Combine(ContentFolder.Path, "textures", "Detail.png"));
    private ShadowMap? _fineShadows, _quickShadows;

    public SceneView(TextureStore textures, FullscreenPass backdrop)
    {
        (_textures, _backdrop) = (textures, backdrop);
        _scenery = new(textures);
        _painter = new(textures);
        _sprites = new(textures);
        textures.Prepare(_detail);
        foreach (var shader in Shader.All)
            for (var i = 0; i < shader.Defaults.Count; i++)
                if (shader.Defaults[i].Value.Texture is { } texture) textures.Prepare(texture);
    }

    public (int Triangles, int Calls) Cost => _painter.Cost;

    /// <summary>Draws simpler shadows, for a software renderer.</summary>
    public bool IsQuick { get => _painter.IsQuick; set => _painter.IsQuick = value; }

    /// <summary>Whether to wait for textures that are still being read.</summary>
    public bool WaitsForTextures { get => _painter.WaitsForTextures; set => _painter.WaitsForTextures = value; }

    public void Prepare(Shader shader) => _painter.Prepare(shader);

    public void Draw(World world, Camera camera, in DrawTarget onto)
    {
        var shadows = IsQuick ? _quickShadows ??= new(1024) : _fineShadows ??= new(2048);
        var hasShadows = !camera.IsStudio && !world.ShaderGlobals.Has("DISABLE_SHADOWS");
        var toSun = _usualSun;
        foreach (var light in world.Active<Light>()) toSun = -light.Transform.Forward;
        var eye = camera.Transform.Position;
        var ahead = camera.Transform.Forward;
        var focus = ahead.Y < -0.01f && eye.Y > 0 ? eye.Y / -ahead.Y : 0;
        if (!camera.IsStudio && !camera.SharesShadows)
        {
            _scenery.CheckStaticScene(world, _land);
            var reach = MathF.Min(focus * 1.05f, 2 * (world.Screen.ShadowDistance - focus));
            if (hasShadows) shadows.Draw(world, _scenery, _painter, toSun, eye + ahead * focus, Math.Clamp(reach, 14, 100));
        }

        var frame = _painter.Frame;
        var viewProjection = camera.View * camera.Projection;
        if (onto.IsUpsideDown) viewProjection *= Matrix4x4.CreateScale(1, -1, 1);
        frame.Set(FrameUniforms.ViewProjection, viewProjection);
        frame.Set(FrameUniforms.Time, (float)(world.Clock.Time % ShaderPeriod));
        frame.Set(FrameUniforms.Eye, new Vector4(eye, 0));
        frame.Set(FrameUniforms.Focus, focus);
        frame.Set(FrameUniforms.SunDirection, new Vector4(toSun, 0));
        frame.Set(FrameUniforms.SunMatrix, shadows.Matrix);
        frame.Set(FrameUniforms.LandArea, LandMap.Area);
        // Get these ids before binding anything: IdOf may upload the texture, and an upload binds the texture to the active unit.
        var (land, detail) = (_textures.IdOf(camera.IsStudio ? _noLand : _land.Texture), _textures.IdOf(_detail));
        Bind(ShaderProgram.ShadowUnit, shadows.TextureId);
        Bind(ShaderProgram.LandUnit, land);
        Bind(ShaderProgram.DetailUnit, detail);
        Rlgl.ActiveTextureSlot(0);

        if (onto.Buffer != 0) Rlgl.EnableFramebuffer(onto.Buffer);
        Rlgl.Viewport(0, 0, onto.Width, onto.Height);
        var back = camera.Background;
        // In the window, a camera with a transparent background must not clear the picture of an earlier camera.
        if (back.A > 0 || camera.Target is not null)
            Raylib.ClearBackground(
                new((byte)(back.R * back.A * 255), (byte)(back.G * back.A * 255), (byte)(back.B * back.A * 255), (byte)(back.A * 255)));
        if (camera.Backdrop is { } backdrop) _backdrop.Draw(backdrop, world.ShaderGlobals, onto.Width, onto.Height);
        _scenery.Collect(world, viewProjection, onto.Height, camera.Mask, Cast.All, IsQuick ? _land : null);
        _painter.Draw(_scenery, world.ShaderGlobals, shadowMap: false, hasShadows, onto.IsUpsideDown);
        _sprites.Draw(world, camera, frame, world.ShaderGlobals);
        if (onto.Buffer != 0) Rlgl.DisableFramebuffer();
    }

    private static void Bind(int unit, uint texture)
    {
        Rlgl.ActiveTextureSlot(unit);
        Rlgl.EnableTexture(texture);
    }
}
