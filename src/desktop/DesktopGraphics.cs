using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop;

/// <summary>Shows a world in the window: what its cameras see, and its screens on top.</summary>
internal sealed class DesktopGraphics : IDisposable
{
    private readonly PictureStore _pictures = new();
    private readonly Backdrop _backdrop;
    private readonly UiPainter _screens;
    private readonly Canvas _canvas = new();
    private SceneView? _scene;

    public DesktopGraphics() => (_backdrop, _screens) = (new(_pictures), new(_pictures));

    /// <summary>How many pixels are drawn for one on the screen, each way. Fewer are faster, more are finer.</summary>
    public float Sharpness { get; set; } = 1;

    public void Draw(World world)
    {
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var isDirect = Sharpness == 1;
        var (wide, high) = ((int)(width * Sharpness), (int)(height * Sharpness));
        if (!isDirect) _canvas.Resize(wide, high);

        var isEmpty = true;
        foreach (var camera in world.Active<Camera>())
        {
            if (camera.Target is not null) continue;
            // Made late: a loading screen needs no models.
            _scene ??= new(_pictures, _backdrop);
            _scene.Draw(world, camera, isDirect ? 0 : _canvas.Buffer, wide, high);
            isEmpty = false;
        }
        Rlgl.Viewport(0, 0, width, height);
        if (isEmpty) _backdrop.Draw(Shader.Find("Game/Dream").Plain, world.ShaderGlobals, width, height, world.Clock.Time);
        else if (!isDirect) _canvas.Stretch(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        world.Canvases.Draw();
        _screens.Draw(world.Canvases.Picture, width, height);
    }

    public void Dispose() => _canvas.Dispose();
}
