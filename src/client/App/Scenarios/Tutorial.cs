using Game.App.Scenarios.Actors;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios;

public static class Tutorial
{
    public static IScenarioScope Scope { get; } = Scenario.Scope();

    /// <summary>A piece of the story runs, and popups that would disturb it wait.</summary>
    public static bool IsActive => Scope.IsIsolated(ScenarioActor.Context);

    public static IScenarioStep Build() => Scenario.New();
}
