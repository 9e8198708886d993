using Game.App.Scenarios.Highlights;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Highlights the given actors, as far as they are present, until the step is stopped.</summary>
public sealed class ShowObjectShapeProjector(string[] targetNames, bool blockInteraction) : StoppableStep
{
    public ShowObjectShapeProjector(string targetName, bool blockInteraction) : this([targetName], blockInteraction) { }

    protected override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var targets = targetNames.Select(name => context.GetValueOrDefault<SceneObject>(name)).OfType<SceneObject>().ToList();
        // If the player is placing a building, cancel that: until then no other building takes clicks, and the highlight would cover the
        // buttons for placing.
        if (targets.Exists(target => target.Transform is not RectTransform)) GameManager.Instance.GameAreaObject.StopMoving(null);
        var nodes = targets.ConvertAll(target => OverlayDemon.Instance!.RegisterNodeProjector(target, blockInteraction));
        using var stop = token.Register(() => nodes.ForEach(node => node.Stop()));
        foreach (var node in nodes) await node.FinishTask;
    }
}
