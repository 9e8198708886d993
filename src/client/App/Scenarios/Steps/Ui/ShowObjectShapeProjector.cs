using Game.App.Scenarios.Highlights;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Highlights those of some actors that are present, until the step is stopped.</summary>
public sealed class ShowObjectShapeProjector(string[] targetNames, bool blockInteraction) : StoppableStep
{
    public ShowObjectShapeProjector(string targetName, bool blockInteraction) : this([targetName], blockInteraction) { }

    protected override async Task Invoke(IScenarioContext context, CancellationToken token)
    {
        var targets = targetNames.Select(name => context.GetValueOrDefault<SceneObject>(name)).OfType<SceneObject>().ToList();
        // While a building is placed no other can be clicked, and the highlight would cover its buttons.
        if (targets.Exists(target => target.Transform is not RectTransform)) GameManager.Instance.GameAreaObject.StopMoving(null);
        var nodes = targets.ConvertAll(target => OverlayDemon.Instance!.RegisterNodeProjector(target, blockInteraction));
        using var stop = token.Register(() => nodes.ForEach(node => node.Stop()));
        foreach (var node in nodes) await node.FinishTask;
    }
}
