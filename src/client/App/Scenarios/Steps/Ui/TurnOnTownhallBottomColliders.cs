using Game.Gameboard;
using Game.Managers;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios.Steps.Ui;

/// <summary>Lets the lower part of the town hall take clicks until the step is stopped.</summary>
public sealed class TurnOnTownhallBottomColliders : StoppableStep
{
    protected override Task Invoke(IScenarioContext context, CancellationToken token)
    {
        foreach (var townHall in GameManager.Instance.World.Active<TownhallUpPlace>())
        {
            townHall.BottomColliderActivity = true;
            token.Register(() => townHall.BottomColliderActivity = false);
        }
        return context.Stopping;
    }
}
