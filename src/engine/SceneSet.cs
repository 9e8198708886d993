using System.Runtime.CompilerServices;

namespace Moxa.Engine;

/// <summary>A group of objects that are loaded and destroyed together.</summary>
public sealed class Scene
{
    internal Scene(string name) => Name = name;

    internal List<SceneObject> RootList { get; } = [];

    public string Name { get; }
    public IReadOnlyList<SceneObject> Roots => RootList;

    /// <summary>False until all objects of the scene exist: before that, none of their hooks runs. False again after unloading.</summary>
    public bool IsLoaded { get; internal set; }
}

/// <summary>Creates the objects of a scene, from a file or by code.</summary>
public interface ISceneSource
{
    /// <summary>
    /// Creates the scene's objects: <see cref="SceneSet.Active"/> is the scene to fill while this runs. Throws when there is no such scene.
    /// </summary>
    void Fill(Scene scene, World world);
}

/// <summary>A scene that is being loaded. Await it, or look at <see cref="Task"/>.</summary>
public sealed class SceneLoad
{
    private readonly TaskCompletionSource<Scene> _done = new();

    internal SceneLoad(Scene scene, bool additive, bool held) => (Scene, IsAdditive, IsHeld) = (scene, additive, held);

    public Scene Scene { get; }
    public Task<Scene> Task => _done.Task;
    internal bool IsAdditive { get; }
    internal bool IsHeld { get; private set; }

    /// <summary>Lets a load that was held back go on.</summary>
    public void Activate() => IsHeld = false;

    public TaskAwaiter<Scene> GetAwaiter() => Task.GetAwaiter();

    internal void Finish() => _done.TrySetResult(Scene);
    internal void Fail(Exception e) => _done.TrySetException(e);
}

/// <summary>The scenes that are loaded or being loaded, in the order in which their loading began.</summary>
public sealed class SceneSet
{
    private readonly World _world;
    private readonly List<Scene> _scenes = [];
    private readonly List<SceneLoad> _loads = [];
    private readonly Scene _kept = new("") { IsLoaded = true };

    internal SceneSet(World world)
    {
        _world = world;
        _scenes.Add(Active = new Scene("") { IsLoaded = true });
    }

    public ISceneSource? Source { get; set; }
    public IReadOnlyList<Scene> All => _scenes;

    /// <summary>The scene to which new root objects are added.</summary>
    public Scene Active { get; set; }

    /// <summary>
    /// Starts to load a scene, in addition to the others or instead of them. <see cref="All"/> contains the new scene at once, as its last
    /// one. Its objects are created in the next frame or, if the load is held back, after <see cref="SceneLoad.Activate"/>.
    /// </summary>
    public SceneLoad Load(string name, bool additive = false, bool hold = false)
    {
        var load = new SceneLoad(new Scene(name), additive, hold);
        _scenes.Add(load.Scene);
        _loads.Add(load);
        return load;
    }

    /// <summary>Destroys a scene with all its objects.</summary>
    public void Unload(Scene scene)
    {
        if (!_scenes.Remove(scene)) return;
        Empty(scene);
        if (Active == scene) Active = _scenes.Find(s => s.IsLoaded) ?? _kept;
    }

    public Scene? Find(string name) => _scenes.Find(s => s.Name == name);

    /// <summary>Moves a root object to another scene.</summary>
    public static void Move(SceneObject root, Scene scene)
    {
        if (root.Parent is not null)
            throw new InvalidOperationException($"{root.Name} stands under {root.Parent.Name}: only a root object changes its scene.");
        root.EnterScene(scene);
        root.Refresh();
    }

    /// <summary>Lets a root object outlive every scene.</summary>
    public void Keep(SceneObject root) => Move(root, _kept);

    internal void Advance()
    {
        for (var i = 0; i < _loads.Count; i++)
        {
            var load = _loads[i];
            if (load.IsHeld) continue;
            _loads.RemoveAt(i--);
            try
            {
                Enter(load);
                load.Finish();
            }
            catch (Exception e)
            {
                Unload(load.Scene);
                load.Fail(e);
            }
        }
    }

    internal void DestroyAll()
    {
        foreach (var scene in _scenes.ToArray()) Unload(scene);
        Empty(_kept);
    }

    private void Enter(SceneLoad load)
    {
        if (Source is null) throw new InvalidOperationException($"There is no source to load the scene {load.Scene.Name} from.");
        if (!load.IsAdditive)
        {
            // Unload the old scenes first, because new objects may set up the same things that the old ones clean up.
            foreach (var old in _scenes.ToArray()) if (old.IsLoaded) Unload(old);
            Active = load.Scene;
        }
        var active = Active;
        Active = load.Scene;
        try { Source.Fill(load.Scene, _world); }
        finally { Active = active; }
        load.Scene.IsLoaded = true;
        SceneObject.Refresh(_world, load.Scene.RootList);
    }

    private static void Empty(Scene scene)
    {
        scene.IsLoaded = false;
        foreach (var root in scene.RootList.ToArray()) root.DestroyNow();
    }
}
