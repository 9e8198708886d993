using Moxa.Desktop.Drawing;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Raylib_cs;
using Util;
using Material = Moxa.Engine.Drawing.Material;
using Shader = Moxa.Engine.Drawing.Shader;

namespace Moxa.Desktop;

/// <summary>Draws a world into the window: what its cameras see, and the canvases on top.</summary>
internal sealed class DesktopGraphics : IGraphics, IDisposable
{
    private const double SecondsPerTrim = 3;

    private static readonly ShaderProperty _mainTexture = new("_MainTex");

    private readonly ShaderGlobals _nothingShared = new();
    private readonly FullscreenPass _whole;
    private readonly UiPainter _screens;
    private readonly RenderTarget _frame = new(), _smoothFrame = new();
    private readonly List<Camera> _cameras = [];
    private SceneView? _scene;
    private double _nextTrim = SecondsPerTrim;

    /// <summary>Begins to read the UI's sprites. Create this object before the window, so that both happen at the same time.</summary>
    public DesktopGraphics()
    {
        foreach (var file in Directory.EnumerateFiles(Path.Combine(ContentFolder.Path, "ui"), "*.png")) Prepare(Texture.Open(file, isSprite: true));
        var programs = new ProgramStore(Textures);
        (_whole, _screens) = (new(programs), new(Textures, programs));
    }

    public TextureStore Textures { get; } = new();

    /// <summary>The resolution of the picture, as a factor of the window's width and height.</summary>
    public float Sharpness { get; set; } = 1;

    /// <summary>How many triangles and draw calls the last pass took.</summary>
    public (int Triangles, int Calls) Cost => Scene.Cost;

    /// <summary>Whether the last frame showed what a camera sees, and not only canvases.</summary>
    public bool ShowsScene { get; private set; }

    /// <summary>
    /// Whether to wait for textures that are still being read. Only a frame that will be saved as a picture has a sharpness above 1.
    /// </summary>
    private bool WaitsForTextures => Sharpness > 1;

    private bool IsQuick => Sharpness < 1;

    private SceneView Scene
    {
        get
        {
            _scene ??= new(Textures, _whole);
            (_scene.IsQuick, _scene.WaitsForTextures) = (IsQuick, WaitsForTextures);
            return _scene;
        }
    }

    public void Prepare(Texture texture) => Textures.Prepare(texture);

    public void Prepare(Shader shader) => Scene.Prepare(shader);

    public void Draw(World world)
    {
        GpuResource.FreeCollected();
        var (width, height) = (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var window = new DrawTarget(0, width, height);
        if (Sharpness != 1)
        {
            _frame.Resize((int)(width * Sharpness), (int)(height * Sharpness));
            window = new(_frame.Buffer, _frame.Width, _frame.Height);
        }
        OrderCameras(world);
        ShowsScene = false;
        foreach (var camera in _cameras)
        {
            if (camera.Target is not null) DrawIntoTarget(camera, fineness: 1);
            else Scene.Draw(world, camera, window);
            ShowsScene |= camera.Target is null;
        }

        Rlgl.Viewport(0, 0, width, height);
        if (!ShowsScene)
        {
            Raylib.ClearBackground(Raylib_cs.Color.Black);
            // Creating the scene view compiles the town's shaders. The first frame has to show the loading screen before that.
            if (world.Clock.Frame > 1) _ = Scene;
        }
        else if (Sharpness != 1) (IsQuick ? Smooth(_frame) : _frame).Stretch(Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        world.Canvases.Draw();
        _screens.Draw(world.Canvases.Picture, width, height, WaitsForTextures);
        GiveBackMemory(world.Clock.Time);
    }

    // The blurred town behind a dialog needs no more pixels than the town itself.
    public void Draw(Camera camera) => DrawIntoTarget(camera, MathF.Min(Sharpness, 1));

    public void Paint(Texture from, Texture onto, Material? material = null)
    {
        material ??= Shader.Find("Game/Copy").Plain;
        material.Set(_mainTexture, from);
        Fill(TextureStore.RenderTargetOf(onto), material);
    }

    public void Dispose()
    {
        _frame.Dispose();
        _smoothFrame.Dispose();
        Textures.Dispose();
    }

    private RenderTarget Smooth(RenderTarget frame)
    {
        _smoothFrame.Resize(frame.Width, frame.Height);
        Rlgl.ActiveTextureSlot(ShaderProgram.TextureUnit);
        Rlgl.EnableTexture(frame.TextureId);
        Fill(_smoothFrame, Shader.Find("Game/Smooth").Plain);
        return _smoothFrame;
    }

    private void Fill(RenderTarget target, Material material)
    {
        Rlgl.EnableFramebuffer(target.Buffer);
        Rlgl.Viewport(0, 0, target.Width, target.Height);
        _whole.Draw(material, _nothingShared, target.Width, target.Height);
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
    }

    private void DrawIntoTarget(Camera camera, float fineness)
    {
        if (camera.Target is not { } texture) throw new InvalidOperationException($"{camera.Object.Name} has no target to draw into.");
        // Previews of single models are drawn at double size, which smooths their edges.
        var target = TextureStore.RenderTargetOf(texture, camera.IsStudio ? 2 : fineness);
        Scene.Draw(camera.World, camera, new(target.Buffer, target.Width, target.Height, IsUpsideDown: true));
        var components = camera.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IPictureEffect effect && components[i].IsRunning) Apply(effect, texture);
    }

    private void GiveBackMemory(double time)
    {
        Textures.EndFrame(time);
        // Trim the heap only for a software renderer: it keeps its textures there, and its frames
        // are so long that nobody notices the trimming.
        if (!IsQuick || time < _nextTrim) return;
        _nextTrim = time + SecondsPerTrim;
        NativeHeap.Trim();
    }

    private void Apply(IPictureEffect effect, Texture texture)
    {
        var target = TextureStore.RenderTargetOf(texture);
        var before = new Texture(texture.Name, target.Width, target.Height);
        Paint(texture, before);
        effect.Apply(this, before, texture);
        before.Release();
    }

    private void OrderCameras(World world)
    {
        _cameras.Clear();
        foreach (var camera in world.Active<Camera>()) _cameras.AddInOrder(camera, static c => c.Order);
    }
}
