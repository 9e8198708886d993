using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop;

/// <summary>Shows a world in the window: what its cameras see, and its screens on top.</summary>
internal sealed class DesktopGraphics
{
    private readonly PictureStore _pictures = new();

    private readonly Backdrop _backdrop;
    private readonly UiPainter _screens;
    private SceneView? _scene;

    public DesktopGraphics() => (_backdrop, _screens) = (new(_pictures), new(_pictures));

    public void Draw(World world)
    {
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var isEmpty = true;
        foreach (var camera in world.Active<Camera>())
        {
            if (camera.Target is not null) continue;
            // Made late: a loading screen needs no models.
            _scene ??= new(_pictures, _backdrop);
            _scene.Draw(world, camera, 0, width, height);
            isEmpty = false;
        }
        if (isEmpty) _backdrop.Draw(Shader.Find("Game/Dream").Plain, world.ShaderGlobals, width, height, world.Clock.Time);
        world.Canvases.Draw();
        _screens.Draw(world.Canvases.Picture, width, height);
    }
}
