using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Loading;
using Moxa.Engine.Navigation;
using Moxa.Engine.Sound;
using Moxa.Engine.Space;
using Moxa.Engine.Storage;
using Moxa.Engine.Ui;
using Shared.Platform.Logger;
using Util;

namespace Moxa.Engine;

/// <summary>A running game without its window: the scenes with their objects, and the work that is done in each frame.</summary>
public sealed class World : IDisposable
{
    private readonly List<Action>[] _work = [.. Enum.GetValues<Stage>().Select(_ => new List<Action>())];
    private readonly Dictionary<Type, IActiveSet> _activeSets = [];
    private readonly Dictionary<Type, IActiveSet[]> _setsOfType = [];
    private readonly ActiveSet<Component> _all = new();
    private readonly ActiveSet<Component> _frames = new();
    private readonly ActiveSet<Component> _lateFrames = new();
    private readonly List<Component> _starting = [];
    private readonly List<SceneObject> _toDestroy = [];
    private readonly SynchronizationContext? _outerContext = SynchronizationContext.Current;
    private readonly Stack<List<Component>> _lists = [];
    private int _lastId;
    private double _lastSave;

    /// <param name="start">
    /// The date at the start, which then advances only with the frames, as tests need it. Null for the machine's date.
    /// </param>
    /// <param name="content">The folder of the resources; null for the game's own content.</param>
    /// <param name="seed">Seeds the <see cref="Luck"/> of the thread that runs the frames; without one every run is different.</param>
    public World(DateTimeOffset? start = null, string? content = null, int? seed = null)
    {
        if (seed is not null) Luck.Seed(seed.Value);
        Resources = new Resources(content ?? ContentFolder.Path);
        Clock = new Clock(start);
        Queue = MainThreadQueue.Install();
        Scenes = new SceneSet(this);
        Pointers = new PointerEvents(this);
        Touches = new Touches(this);
        Rays = new Rays(this);
        Routines = new Routines(this);
        Tweens = new Tweens(this);
        Navigation = new NavMap(this);
        Sound = new SoundStage(this);
        Canvases = new CanvasSet(this);

        Resources.Register("", (_, path) => File.ReadAllBytes(path));
        Resources.Register(".png", (_, path) => Texture.Open(path));
        Resources.Register(".ogg", AudioClip.Read);
        Resources.Register(".glb", (_, path) => AnimationClip.ReadAll(path));
        Resources.Register(".glb", (_, path) => new Relief(path));
        Resources.Register(".json", (_, path) => AnimatorGraph.Read(path, Resources.Load<IReadOnlyList<AnimationClip>>));

        On(Stage.Input, Input.Read);
        On(Stage.Posted, Clock.RingTimers);
        On(Stage.Posted, Scenes.Advance);
        On(Stage.Posted, Queue.RunPosted);
        On(Stage.Events, Pointers.Process);
        On(Stage.Events, Touches.Read);
        On(Stage.Started, StartComponents);
        On(Stage.Frame, RunFrames);
        On(Stage.Routines, Routines.Advance);
        On(Stage.Tweens, Tweens.Advance);
        On(Stage.Agents, Navigation.Advance);
        On(Stage.Animators, AdvanceAnimators);
        On(Stage.LateFrame, RunLateFrames);
        On(Stage.Draw, Sound.Advance);
        On(Stage.FrameEnd, Routines.AdvanceAtFrameEnd);
        On(Stage.FrameEnd, SavePreferences);
        On(Stage.Destroy, DestroyPending);
    }

    public Clock Clock { get; }
    public MainThreadQueue Queue { get; }
    public SceneSet Scenes { get; }
    public Screen Screen { get; } = new();
    public IGraphics? Graphics { get; set; }
    public ShaderGlobals ShaderGlobals { get; } = new();
    public InputState Input { get; } = new();
    public PointerEvents Pointers { get; }
    public Touches Touches { get; }
    public Rays Rays { get; }
    public Routines Routines { get; }
    public Tweens Tweens { get; }
    public NavMap Navigation { get; }
    public SoundStage Sound { get; }
    public Resources Resources { get; }
    public Application Application { get; init; } = new();
    /// <summary>Kept in memory only, unless the program sets preferences that are stored in a file.</summary>
    public Preferences Preferences { get; init; } = new();
    public CanvasSet Canvases { get; }
    public ActorList Actors { get; } = new();

    /// <summary>Gets every exception that a hook throws. The frame goes on.</summary>
    public Action<Exception> Report { get; set; } = Log.Error;

    /// <summary>Runs one frame.</summary>
    public void Step(float seconds)
    {
        Clock.Advance(seconds);
        foreach (var stage in _work)
            foreach (var work in stage)
            {
                try { work(); }
                catch (Exception e) { Report(e); }
            }
    }

    /// <summary>Runs as many frames of equal length as fill the time.</summary>
    public void Run(double seconds, int framesPerSecond = 60)
    {
        for (var frames = (long)Math.Round(seconds * framesPerSecond); frames > 0; frames--) Step(1f / framesPerSecond);
    }

    /// <summary>Adds work to a stage of every frame, after the work that is there.</summary>
    public void On(Stage stage, Action work) => _work[(int)stage].Add(work);

    public SceneObject Create(string name, SceneObject? parent = null) => Create<Transform>(name, parent);

    /// <summary>Makes an object with another transform, such as one for screens.</summary>
    public SceneObject Create<TTransform>(string name, SceneObject? parent = null) where TTransform : Transform, new() =>
        new(this, name, new TTransform(), parent, Scenes.Active);

    /// <summary>
    /// All living components of a class or interface that are enabled on active objects, in order of their creation.
    /// The set keeps itself up to date: fetch it once or every frame, as you like.
    /// </summary>
    public ActiveSet<T> Active<T>() where T : class
    {
        if (_activeSets.TryGetValue(typeof(T), out var known)) return (ActiveSet<T>)known;
        var set = new ActiveSet<T>();
        _activeSets.Add(typeof(T), set);
        _setsOfType.Clear();
        foreach (var component in _all) if (component is T) set.Add(component);
        return set;
    }

    /// <summary>The first active object with this name, in order of creation.</summary>
    public SceneObject? Find(string name)
    {
        foreach (var transform in Active<Transform>()) if (transform.Object.Name == name) return transform.Object;
        return null;
    }

    /// <summary>The first active object with this tag, in order of creation.</summary>
    public SceneObject? FindByTag(string tag)
    {
        foreach (var transform in Active<Transform>()) if (transform.Object.Tag == tag) return transform.Object;
        return null;
    }

    /// <summary>Tells every component that the window was minimised or came back.</summary>
    public void Pause(bool paused)
    {
        foreach (var component in _all) component.Call(paused ? Hook.Paused : Hook.Resumed);
    }

    /// <summary>Calls OnQuit of every component, and then destroys all objects.</summary>
    public void Dispose()
    {
        foreach (var component in _all) component.Call(Hook.Quit);
        Scenes.DestroyAll();
        DestroyPending();
        Preferences.Dispose();
        if (SynchronizationContext.Current == Queue) SynchronizationContext.SetSynchronizationContext(_outerContext);
    }

    internal int NextId() => ++_lastId;

    /// <summary>A pooled list, so that activating objects doesn't allocate.</summary>
    internal List<Component> BorrowList() => _lists.TryPop(out var list) ? list : [];

    internal void ReturnList(List<Component> list)
    {
        list.Clear();
        _lists.Push(list);
    }

    internal void Enter(Component component)
    {
        _all.Add(component);
        foreach (var set in SetsOf(component.GetType())) set.Add(component);
        if (component.IsStarted) JoinFrames(component);
        else _starting.Add(component);
    }

    internal void Leave(Component component)
    {
        _all.Remove(component);
        foreach (var set in SetsOf(component.GetType())) set.Remove(component);
        if (!component.IsStarted) return;
        if (component.Has(Hook.Frame)) _frames.Remove(component);
        if (component.Has(Hook.LateFrame)) _lateFrames.Remove(component);
    }

    internal void DestroyLater(SceneObject target) => _toDestroy.Add(target);

    private void JoinFrames(Component component)
    {
        if (component.Has(Hook.Frame)) _frames.Add(component);
        if (component.Has(Hook.LateFrame)) _lateFrames.Add(component);
    }

    private IActiveSet[] SetsOf(Type type) => _setsOfType.TryGetValue(type, out var sets) ? sets : FindSetsOf(type);

    private IActiveSet[] FindSetsOf(Type type) =>
        _setsOfType[type] = [.. _activeSets.Where(s => s.Key.IsAssignableFrom(type)).Select(s => s.Value)];

    private void StartComponents()
    {
        // Components that a start hook creates start in the same frame, else they would miss their first frame hook.
        for (var i = 0; i < _starting.Count; i++)
        {
            var component = _starting[i];
            if (component.IsStarted || !component.IsRunning) continue;
            component.IsStarted = true;
            JoinFrames(component);
            component.Call(Hook.Started);
        }
        _starting.Clear();
    }

    private void RunFrames()
    {
        foreach (var component in _frames) component.Call(Hook.Frame);
    }

    private void AdvanceAnimators()
    {
        foreach (var animator in Active<Animator>())
        {
            try { animator.Advance(Clock.Delta); }
            catch (Exception e) { Report(e); }
        }
    }

    private void RunLateFrames()
    {
        foreach (var component in _lateFrames) component.Call(Hook.LateFrame);
    }

    private void SavePreferences()
    {
        if (Clock.RealTime - _lastSave < 1) return;
        _lastSave = Clock.RealTime;
        Preferences.Save();
    }

    private void DestroyPending()
    {
        for (var i = 0; i < _toDestroy.Count; i++) _toDestroy[i].DestroyNow();
        _toDestroy.Clear();
    }
}
