using Game.App.Scenarios.Actors;
using Game.Managers;
using Game.Utility;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios;

/// <summary>Tells the story while the game runs. It starts after the managers that it points at, so it ends before them.</summary>
public sealed class TutorialManager(GameManager gameManager) : ManagerBase
{
    /// <summary>Ends the story for this run. What was under way isn't marked, and comes again at the next start.</summary>
    public static void Stop() => ScenarioActor.Context?.Stop();

    protected override void OnInitialize()
    {
        if (gameManager.SkipsTutorial) return;
        var context = ScenarioActor.Context = new ScenarioContextRoot(gameManager, gameManager.World.Clock);
        context.Setup(gameManager);
        gameManager.UI.Queue.IsTutorialActive = () => Tutorial.IsActive;
        Run(context).HandleErrors();
    }

    protected override void OnRelease()
    {
        Stop();
        ScenarioActor.Context = null;
    }

    private static async Task Run(IScenarioContext context)
    {
        try { await Tutorial.Build().Invoke(context); }
        catch (OperationCanceledException) when (context.IsStopping) { }
    }
}
