using Game.App.Scenarios.Actors;
using Game.Managers;
using Game.Utility;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios;

/// <summary>Runs the scripts of the story. It starts after the managers that the scripts use, and therefore ends before them.</summary>
public sealed class TutorialManager(GameManager gameManager) : ManagerBase
{
    /// <summary>Stops the scripts. Unfinished pieces aren't marked, and begin again at the next start.</summary>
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
