using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.App.Scenarios.Actors;

/// <summary>
/// Adds a <see cref="ScenarioActor"/> to each object whose name was passed to <see cref="ScenarioActor.HireActor"/>, before or after the
/// object was created.
/// </summary>
public sealed class ActorManager(World world) : ManagerBase
{
    private int _hiredCount;

    protected override void OnInitialize() => world.Actors.Entered += HandleEntered;

    protected override void OnFrameUpdate()
    {
        if (_hiredCount == ScenarioActor.ActorNames.Count) return;
        _hiredCount = ScenarioActor.ActorNames.Count;
        foreach (var candidate in world.Actors.All.ToArray()) Consider(candidate);
    }

    protected override void OnRelease()
    {
        world.Actors.Entered -= HandleEntered;
        ScenarioActor.Reset();
    }

    // Also called for renamed objects: an object's name is part of the full names of all actors below it.
    private static void HandleEntered(SceneObject entered)
    {
        if (ScenarioActor.ActorNames.Count == 0) return;
        foreach (var offer in entered.AllInChildren<Actor>(inactive: true)) Consider(offer.Object);
    }

    private static void Consider(SceneObject candidate)
    {
        candidate.Get<ScenarioActor>()?.RefreshName();
        ScenarioActor.TryToBecomeActor(candidate);
    }
}
