namespace Moxa.Engine.Loading;

/// <summary>Registers its object by name, so that a script of the story can wait for it, point at it and press it.</summary>
public sealed class Actor : Component
{
    /// <summary>Registers an object, unless it is registered already.</summary>
    public static void Offer(SceneObject candidate)
    {
        if (candidate.Get<Actor>() is null) candidate.Add<Actor>();
    }

    protected override void OnStarted()
    {
        World.Actors.Enter(Object);
        Listen(() => Object.Renamed += Rename, () => Object.Renamed -= Rename);
    }

    protected override void OnDestroyed() => World.Actors.Leave(Object);

    private void Rename(SceneObject _)
    {
        World.Actors.Leave(Object);
        World.Actors.Enter(Object);
    }
}

/// <summary>The objects that scripts can address.</summary>
public sealed class ActorList
{
    private readonly List<SceneObject> _actors = [];

    public event Action<SceneObject>? Entered;
    public event Action<SceneObject>? Left;

    public IReadOnlyList<SceneObject> All => _actors;

    internal void Enter(SceneObject actor)
    {
        _actors.Add(actor);
        Entered?.Invoke(actor);
    }

    internal void Leave(SceneObject actor)
    {
        if (_actors.Remove(actor)) Left?.Invoke(actor);
    }
}
