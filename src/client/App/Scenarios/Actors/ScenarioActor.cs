using Moxa.Engine;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Actors;

/// <summary>
/// Publishes an object in the scenario's storage while the object is active, so that scripts can wait for it. The slot is the object's full
/// name, which includes the names of the actors above it, such as "ShopPopup/Barn/BtnBuy". Only objects whose full names were passed to
/// <see cref="HireActor"/> become actors.
/// </summary>
public sealed class ScenarioActor : Component
{
    private static readonly HashSet<string> _actorNames = [];

    private string? _fullName;
    private string? _name;

    /// <summary>An object is published in its second frame, when it has found its place on the screen.</summary>
    public enum TransitionState { Absent, Requested, Fixed, Present }

    /// <summary>The running root context; null when the story is switched off.</summary>
    public static IScenarioContext? Context { get; set; }
    public static IReadOnlySet<string> ActorNames => _actorNames;

    public TransitionState State { get; private set; }

    /// <summary>Lets the object with this full name become an actor, and also the objects above it that the name mentions.</summary>
    public static void HireActor(string name)
    {
        for (var end = name.IndexOf('/'); end >= 0; end = name.IndexOf('/', end + 1)) _actorNames.Add(name[..end]);
        _actorNames.Add(name);
    }

    /// <summary>
    /// The names of the actors above an object, followed by its own name. As a side effect, makes each object above it an actor if its
    /// full name was passed to <see cref="HireActor"/>.
    /// </summary>
    public static string GetFullName(SceneObject candidate) => PrefixBelow(candidate.Parent) + candidate.Name;

    public static bool CanBeActor(string fullName) => _actorNames.Contains(fullName);

    /// <summary>
    /// Makes the object an actor if its full name was passed to <see cref="HireActor"/>. An object with an
    /// <see cref="Moxa.Engine.Loading.Actor"/> is checked again whenever names change; others are checked only by this call.
    /// </summary>
    public static bool TryToBecomeActor(SceneObject candidate) => TryToBecomeActor(candidate, GetFullName(candidate));

    public static void DisableActor(SceneObject actor) => actor.Get<ScenarioActor>()?.Enabled = false;

    /// <summary>Clears what belongs to one run of the game.</summary>
    internal static void Reset()
    {
        _actorNames.Clear();
        Context = null;
    }

    /// <summary>Moves the object to another slot if its own name or that of an actor above it has changed.</summary>
    internal void RefreshName()
    {
        if (_fullName is null) return;
        var fullName = GetFullName(Object);
        _name = Object.Name;
        if (fullName == _fullName) return;
        Unpublish();
        _fullName = fullName;
        Request();
    }

    protected override void OnStarted()
    {
        var fullName = GetFullName(Object);
        if (!CanBeActor(fullName))
        {
            Destroy();
            return;
        }
        (_fullName, _name) = (fullName, Object.Name);
        Request();
    }

    protected override void OnEnabled() => Request();
    protected override void OnDisabled() => Unpublish();

    protected override void OnFrame(float seconds)
    {
        if (Object.Name != _name) RefreshName();
        if (State is TransitionState.Absent or TransitionState.Present) return;
        if (++State == TransitionState.Present) Context?.Storage.SetValue(_fullName!, Object);
    }

    private static string PrefixBelow(SceneObject? parent)
    {
        if (parent is null) return "";
        var prefix = PrefixBelow(parent.Parent);
        return TryToBecomeActor(parent, prefix + parent.Name) ? $"{prefix}{parent.Name}/" : prefix;
    }

    private static bool TryToBecomeActor(SceneObject candidate, string fullName)
    {
        if (!candidate.IsAlive || !CanBeActor(fullName)) return false;
        candidate.GetOrAdd<ScenarioActor>().Enabled = true;
        return true;
    }

    private void Request()
    {
        if (_fullName is not null && State == TransitionState.Absent) State = TransitionState.Requested;
    }

    private void Unpublish()
    {
        if (State != TransitionState.Present) return;
        State = TransitionState.Absent;
        Context?.Storage.ClearValue(_fullName!);
    }
}
