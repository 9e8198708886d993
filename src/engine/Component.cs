using System.Collections.Concurrent;
using System.Reflection;

namespace Moxa.Engine;

[Flags]
internal enum Hook
{
    None = 0,
    Created = 1,
    Enabled = 2,
    Started = 4,
    Frame = 8,
    LateFrame = 16,
    Disabled = 32,
    Destroyed = 64,
    Paused = 128,
    Resumed = 256,
    Quit = 512,
}

/// <summary>
/// A part of a scene object. Its hooks are the methods from OnCreated to OnQuit. They are called in the order in which they stand here, but
/// OnPaused and OnQuit come while the component is still enabled. A hook that isn't overridden costs nothing.
/// </summary>
public abstract class Component
{
    private static readonly ConcurrentDictionary<Type, Hook> _hooksOfType = [];

    private SceneObject? _object;
    private List<Subscription>? _subscriptions;
    private Hook _hooks;
    private bool _isCreated;
    private Hook _runningHook;

    /// <summary>Unique among all components and objects of the world. Later ones have larger ids.</summary>
    public int Id { get; private set; }
    public SceneObject Object =>
        _object ?? throw new InvalidOperationException($"A {GetType().Name} has no object before it is added to one.");
    public World World => Object.World;
    public Transform Transform => Object.Transform;

    /// <summary>Whether the component belongs to an object and wasn't destroyed.</summary>
    public bool IsAlive { get; private set; }

    [SceneField]
    public bool Enabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsAlive) FollowObject();
        }
    } = true;

    /// <summary>Whether the component is enabled, and its object and all parents are active.</summary>
    public bool IsRunning { get; private set; }

    internal bool IsStarted { get; set; }

    /// <summary>
    /// Receives the subscriptions that are made outside OnCreated, OnEnabled and OnStarted, so that a subclass can end them before the
    /// component is destroyed.
    /// </summary>
    protected virtual ICollection<IDisposable>? ListenScope => null;

    /// <summary>Called at once when the object becomes active for the first time. All its components exist by then.</summary>
    protected virtual void OnCreated() { }
    protected virtual void OnEnabled() { }
    /// <summary>Called once, before the first <see cref="OnFrame"/>. The code that made the object has run by then.</summary>
    protected virtual void OnStarted() { }
    protected virtual void OnFrame(float seconds) { }
    /// <summary>Called after all components' frames, tweens, agents and animators.</summary>
    protected virtual void OnLateFrame(float seconds) { }
    protected virtual void OnDisabled() { }
    /// <summary>Called only if <see cref="OnCreated"/> was.</summary>
    protected virtual void OnDestroyed() { }
    protected virtual void OnPaused(bool paused) { }
    /// <summary>Called when the program ends, before anything is destroyed.</summary>
    protected virtual void OnQuit() { }

    /// <summary>
    /// Subscribes at once, and unsubscribes when the component is destroyed, or, if called in <see cref="OnEnabled"/>,
    /// when it is disabled: <c>Listen(() => cat.Changed += Redraw, () => cat.Changed -= Redraw)</c>.
    /// Dispose the result to stop listening earlier.
    /// </summary>
    protected IDisposable Listen(Action subscribe, Action unsubscribe)
    {
        subscribe();
        var subscription = new Subscription(this, unsubscribe, _runningHook == Hook.Enabled);
        (_subscriptions ??= []).Add(subscription);
        if (_runningHook is not (Hook.Created or Hook.Enabled or Hook.Started)) ListenScope?.Add(subscription);
        return subscription;
    }

    /// <summary>Runs a routine until it ends, the component is destroyed or its object is no longer active.</summary>
    protected Routine Run(IEnumerator<Wait> steps) => World.Routines.Run(steps, this);

    /// <summary>Removes the component from its object, and destroys it.</summary>
    public void Destroy()
    {
        if (!IsAlive) return;
        if (this is Transform) throw new InvalidOperationException($"{Object.Name} can't be without a transform.");
        Object.Forget(this);
        End();
    }

    internal bool Has(Hook hook) => (_hooks & hook) != 0;

    internal void Join(SceneObject owner)
    {
        if (_object is not null) throw new InvalidOperationException($"This {GetType().Name} belongs to {_object.Name} already.");
        _object = owner;
        Id = owner.World.NextId();
        _hooks = _hooksOfType.GetOrAdd(GetType(), FindHooks);
        IsAlive = true;
    }

    internal void Create()
    {
        if (_isCreated || !IsAlive || !Object.Active) return;
        _isCreated = true;
        Call(Hook.Created);
    }

    /// <summary>Runs the hooks that are due after the object was activated or deactivated, or the component enabled or disabled.</summary>
    internal void FollowObject()
    {
        var run = Enabled && _isCreated && IsAlive && Object.Active;
        if (run == IsRunning) return;
        IsRunning = run;
        if (run)
        {
            World.Enter(this);
            Call(Hook.Enabled);
        }
        else
        {
            World.Leave(this);
            Call(Hook.Disabled);
            EndSubscriptions(all: false);
        }
    }

    internal void End()
    {
        if (!IsAlive) return;
        if (IsRunning)
        {
            IsRunning = false;
            World.Leave(this);
            Call(Hook.Disabled);
        }
        if (_isCreated) Call(Hook.Destroyed);
        EndSubscriptions(all: true);
        IsAlive = false;
    }

    internal void Call(Hook hook)
    {
        if (!Has(hook)) return;
        var outerHook = _runningHook;
        _runningHook = hook;
        try
        {
            switch (hook)
            {
                case Hook.Created: OnCreated(); break;
                case Hook.Enabled: OnEnabled(); break;
                case Hook.Started: OnStarted(); break;
                case Hook.Frame: OnFrame(World.Clock.Delta); break;
                case Hook.LateFrame: OnLateFrame(World.Clock.Delta); break;
                case Hook.Disabled: OnDisabled(); break;
                case Hook.Destroyed: OnDestroyed(); break;
                case Hook.Paused: OnPaused(true); break;
                case Hook.Resumed: OnPaused(false); break;
                case Hook.Quit: OnQuit(); break;
            }
        }
        catch (Exception e) { World.Report(e); }
        _runningHook = outerHook;
    }

    private void EndSubscriptions(bool all)
    {
        if (_subscriptions is null) return;
        for (var i = _subscriptions.Count - 1; i >= 0; i--)
            if (all || _subscriptions[i].EndsWhenDisabled) _subscriptions[i].Dispose();
    }

    private static Hook FindHooks(Type type)
    {
        bool Has(string method) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
        return (Has(nameof(OnCreated)) ? Hook.Created : 0)
            | (Has(nameof(OnEnabled)) ? Hook.Enabled : 0)
            | (Has(nameof(OnStarted)) ? Hook.Started : 0)
            | (Has(nameof(OnFrame)) ? Hook.Frame : 0)
            | (Has(nameof(OnLateFrame)) ? Hook.LateFrame : 0)
            | (Has(nameof(OnDisabled)) ? Hook.Disabled : 0)
            | (Has(nameof(OnDestroyed)) ? Hook.Destroyed : 0)
            | (Has(nameof(OnPaused)) ? Hook.Paused | Hook.Resumed : 0)
            | (Has(nameof(OnQuit)) ? Hook.Quit : 0);
    }

    private sealed class Subscription(Component owner, Action unsubscribe, bool endsWhenDisabled) : IDisposable
    {
        public bool EndsWhenDisabled { get; } = endsWhenDisabled;

        public void Dispose()
        {
            if (owner._subscriptions!.Remove(this)) unsubscribe();
        }
    }
}
