namespace Moxa.Engine;

/// <summary>A thing in a scene, in the town or on the screen: a name, a place and the components that make it what it is.</summary>
public sealed class SceneObject
{
    private readonly List<Component> _components = [];
    private Scene? _scene;
    private bool _isDestroying;
    private bool _isHeld;

    internal SceneObject(World world, string name, Transform transform, SceneObject? parent, Scene scene, bool held = false)
    {
        World = world;
        Id = world.NextId();
        Name = name;
        Transform = transform;
        _isHeld = held;
        transform.Join(this);
        _components.Add(transform);
        if (parent is null) EnterScene(scene);
        else transform.Attach(parent.Transform);
        Refresh();
    }

    public int Id { get; }
    public World World { get; }
    public Transform Transform { get; }
    public SceneObject? Parent => Transform.Parent?.Object;
    public Scene Scene => _scene ?? Parent!.Scene;

    public string Name
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Renamed?.Invoke(this);
        }
    }

    public string Tag { get; set; } = "";
    public int Layer { get; set; }

    public event Action<SceneObject>? Renamed;

    /// <summary>Whether the object itself is active. Its parents may not be.</summary>
    public bool ActiveSelf { get; private set; } = true;

    /// <summary>Whether the object and all its parents are active.</summary>
    public bool Active { get; private set; }

    /// <summary>How often the object became active.</summary>
    internal int ActivationCount { get; private set; }

    /// <summary>False once the object is destroyed. Treat such an object as missing.</summary>
    public bool IsAlive { get; private set; } = true;

    public IReadOnlyList<Component> Components => _components;
    /// <summary><see cref="Components"/> as a list, which can be enumerated without allocating.</summary>
    internal List<Component> ComponentList => _components;

    public void SetActive(bool active)
    {
        ActiveSelf = active;
        Refresh();
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Adds a component that was filled beforehand, so that its first hook finds its values.</summary>
    public T Add<T>(T component) where T : Component
    {
        if (!IsAlive) throw new InvalidOperationException($"{Name} is destroyed and takes no {typeof(T).Name} any more.");
        component.Join(this);
        _components.Add(component);
        component.Create();
        component.FollowObject();
        return component;
    }

    /// <summary>The object's first component of a class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components) if (component is T found) return found;
        return null;
    }

    /// <summary>The nearest component of a class or interface, on the object itself or on its parents.</summary>
    public T? InParents<T>() where T : class
    {
        for (var o = this; o is not null; o = o.Parent) if (o.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of a class or interface, on the object itself or below, depth first.</summary>
    public T? InChildren<T>(bool inactive = false) where T : class
    {
        if (!Active && !inactive) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.Children) if (child.Object.InChildren<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>All components of a class or interface, on the object itself and below, depth first.</summary>
    public List<T> AllInChildren<T>(bool inactive = false) where T : class
    {
        var all = new List<T>();
        CollectInChildren(all, inactive);
        return all;
    }

    /// <summary>Like <see cref="AllInChildren"/>, but adds to a list that the caller can reuse.</summary>
    public void CollectInChildren<T>(List<T> into, bool inactive = false) where T : class
    {
        if (!Active && !inactive) return;
        foreach (var component in _components) if (component is T found) into.Add(found);
        foreach (var child in Transform.Children) child.Object.CollectInChildren(into, inactive);
    }

    /// <summary>
    /// Copies the object with all below it. References between these objects lead to the copies, and no hook runs before all copies exist.
    /// </summary>
    public SceneObject Copy(SceneObject? parent = null) => new Copier(World).Copy(this, parent);

    /// <summary>
    /// Takes the object out of its parent at once, and destroys it at the end of the frame. Until then it is alive, and is still drawn
    /// where it was, unless it is on a canvas.
    /// </summary>
    public void Destroy()
    {
        if (_isDestroying || !IsAlive) return;
        _isDestroying = true;
        LeaveScene();
        Transform.LeaveChildren();
        World.DestroyLater(this);
    }

    /// <summary>Destroys the object with all below it.</summary>
    public void DestroyNow()
    {
        if (!IsAlive) return;
        _isDestroying = true;
        // From here on no hook can activate the object again.
        _isHeld = true;
        var ending = AllInChildren<Component>(inactive: true);
        if (Active) Switch(false, null);
        foreach (var component in ending) component.FollowObject();
        foreach (var component in ending) component.End();
        foreach (var component in ending) component.Object.IsAlive = false;
        LeaveScene();
        Transform.LeaveChildren();
    }

    internal void Forget(Component component) => _components.Remove(component);

    internal void EnterScene(Scene scene)
    {
        LeaveScene();
        _scene = scene;
        scene.RootList.Add(this);
    }

    internal void LeaveScene() => _scene?.RootList.Remove(this);

    internal void LeaveSceneForParent()
    {
        LeaveScene();
        _scene = null;
    }

    /// <summary>Activates an object that was built without running its hooks.</summary>
    internal void Release()
    {
        _isHeld = false;
        Refresh();
    }

    /// <summary>Activates or deactivates the object and its children, as its own state, its parents and its scene require.</summary>
    internal void Refresh()
    {
        var changed = World.BorrowList();
        SwitchIfDue(changed);
        RunHooks(World, changed);
    }

    /// <summary>Refreshes several objects at once: all their components are created before the first one is enabled.</summary>
    internal static void Refresh(World world, List<SceneObject> objects)
    {
        var changed = world.BorrowList();
        foreach (var o in objects) o.SwitchIfDue(changed);
        RunHooks(world, changed);
    }

    private static void RunHooks(World world, List<Component> changed)
    {
        foreach (var component in changed) component.Create();
        foreach (var component in changed) component.FollowObject();
        world.ReturnList(changed);
    }

    private void SwitchIfDue(List<Component> changed)
    {
        var active = ActiveSelf && !_isHeld && IsAlive && (Parent?.Active ?? Scene.IsLoaded);
        if (active != Active) Switch(active, changed);
    }

    private void Switch(bool active, List<Component>? changed)
    {
        Active = active;
        if (active) ActivationCount++;
        changed?.AddRange(_components);
        foreach (var child in Transform.Children)
            if (child.Object.ActiveSelf && child.Object.Active != active) child.Object.Switch(active, changed);
    }
}
