using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Util;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop;

/// <summary>Shows a world in the window: what its cameras see, and its screens on top.</summary>
internal sealed class DesktopGraphics : IGraphics, IDisposable
{
    private const double SecondsPerTrim = 3;

    private static readonly ShaderProperty _mainTexture = new("_MainTex");

    private readonly ShaderGlobals _nothingShared = new();
    private readonly WholePicture _whole;
    private readonly UiPainter _screens;
    private readonly Canvas _canvas = new();
    private readonly List<Camera> _cameras = [];
    private SceneView? _scene;
    private double _nextTrim = SecondsPerTrim;

    /// <summary>Needs no window yet: the sprites of the screens are read while it opens.</summary>
    public DesktopGraphics()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "ui"), "*.png")) Prepare(Texture.Open(file, isSprite: true));
        var programs = new ProgramStore(Pictures);
        (_whole, _screens) = (new(programs), new(Pictures, programs));
    }

    public PictureStore Pictures { get; } = new();

    /// <summary>How many pixels are drawn for one on the screen, each way. Fewer are faster, more are finer.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>What the last picture of the world took.</summary>
    public (int Triangles, int Calls) Cost => Scene.Cost;

    /// <summary>The finest drawing waits for every picture.</summary>
    private bool IsPatient => Sharpness > 1;

    private bool IsQuick => Sharpness < 1;

    private SceneView Scene
    {
        get
        {
            _scene ??= new(Pictures, _whole);
            (_scene.IsQuick, _scene.IsPatient) = (IsQuick, IsPatient);
            return _scene;
        }
    }

    public void Prepare(Texture picture) => Pictures.Prepare(picture);

    public void Prepare(Shader shader) => Scene.Prepare(shader);

    public void Draw(World world)
    {
        GpuResource.FreeCollected();
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var window = new DrawTarget(0, width, height);
        if (Sharpness != 1)
        {
            _canvas.Resize((int)(width * Sharpness), (int)(height * Sharpness));
            window = new(_canvas.Buffer, _canvas.Width, _canvas.Height);
        }
        OrderCameras(world);
        var isEmpty = true;
        foreach (var camera in _cameras)
        {
            if (camera.Target is not null) DrawIntoTarget(camera, fineness: 1);
            else Scene.Draw(world, camera, window);
            isEmpty &= camera.Target is not null;
        }

        Rlgl.Viewport(0, 0, width, height);
        if (isEmpty)
        {
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            // The loading screen comes first. While it stands there is time for what the town needs.
            if (world.Clock.Frame > 1) _ = Scene;
        }
        else if (Sharpness != 1) _canvas.Stretch(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        world.Canvases.Draw();
        _screens.Draw(world.Canvases.Picture, width, height, IsPatient);
        GiveBackMemory(world.Clock.Time);
    }

    // A still of the town needs to be no finer than the town is drawn.
    public void Draw(Camera camera) => DrawIntoTarget(camera, MathF.Min(Sharpness, 1));

    public void Paint(Texture from, Texture onto, Material? material = null)
    {
        material ??= Shader.Find("Game/Copy").Plain;
        material.Set(_mainTexture, from);
        var canvas = PictureStore.CanvasOf(onto);
        Rlgl.EnableFramebuffer(canvas.Buffer);
        Rlgl.Viewport(0, 0, canvas.Width, canvas.Height);
        _whole.Draw(material, _nothingShared, canvas.Width, canvas.Height, 0);
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    public void Dispose()
    {
        _canvas.Dispose();
        Pictures.Dispose();
    }

    private void DrawIntoTarget(Camera camera, float fineness)
    {
        if (camera.Target is not { } target) throw new InvalidOperationException($"{camera.Object.Name} has no target to draw into.");
        // Things by themselves are looked at closely: drawn at double size, their edges come out smooth.
        var canvas = PictureStore.CanvasOf(target, camera.IsStudio ? 2 : fineness);
        Scene.Draw(camera.World, camera, new(canvas.Buffer, canvas.Width, canvas.Height, IsUpsideDown: true));
        var components = camera.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IPictureEffect effect && components[i].IsRunning) Apply(effect, target);
    }

    private void GiveBackMemory(double time)
    {
        Pictures.EndFrame(time);
        // Only a software renderer has its pictures in the heap, and frames so long that nobody notices.
        if (!IsQuick || time < _nextTrim) return;
        _nextTrim = time + SecondsPerTrim;
        NativeHeap.Trim();
    }

    private void Apply(IPictureEffect effect, Texture picture)
    {
        var canvas = PictureStore.CanvasOf(picture);
        var before = new Texture(picture.Name, canvas.Width, canvas.Height);
        Paint(picture, before);
        effect.Apply(this, before, picture);
        before.Release();
    }

    private void OrderCameras(World world)
    {
        _cameras.Clear();
        foreach (var camera in world.Active<Camera>()) _cameras.AddInOrder(camera, static c => c.Order);
    }
}
