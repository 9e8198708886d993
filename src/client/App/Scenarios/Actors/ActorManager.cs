using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Loading;

namespace Game.App.Scenarios.Actors;

/// <summary>Makes a <see cref="ScenarioActor"/> of every hired object that can be an actor, whichever of the two comes first.</summary>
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

    // A renamed object enters again, and its name is a part of the full names below it.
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
