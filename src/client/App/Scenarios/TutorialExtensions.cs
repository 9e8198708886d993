using Game.App.Scenarios.Actors;
using Game.App.Scenarios.Steps.Ui;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;

namespace Game.App.Scenarios;

/// <summary>The ways to highlight actors. With blockInteraction they are only shown; without, they alone take clicks.</summary>
public static class TutorialExtensions
{
    /// <summary>Waits for the actor, and highlights it until it leaves.</summary>
    public static IScenarioStep HighlightWhenPresent(string actor, bool blockInteraction = false) =>
        new ShowObjectShapeProjector(actor, blockInteraction).WithSlot(Hired(actor));

    /// <summary>
    /// Highlights the actor while it is present and no screen is open. If a screen waits for flying items, the highlight waits, too:
    /// otherwise that screen would open in place of the one that the player clicks for. Never ends by itself.
    /// </summary>
    public static IScenarioStep HighlightOnArea(string actor, bool blockInteraction = false) =>
        HighlightOnArea(actor, [], blockInteraction);

    public static IScenarioStep HighlightOnArea(string actor, IEnumerable<string> additionalActorsForHighlight, bool blockInteraction) =>
        new ShowObjectShapeProjector([.. additionalActorsForHighlight.Append(actor).Select(Hired)], blockInteraction)
            .WhenOnArea(actor).While(StoryState.IsTownUncovered);

    public static IScenarioStep HighlightOnAreaUntilPresent(string actor, string terminator) =>
        Tutorial.BackInTown().Then(HighlightOnArea(actor)).Or(Appears(terminator));

    /// <summary>Waits for all of the actors and highlights them together. It never ends by itself.</summary>
    public static IScenarioStep ThenHighlight3d(this IScenarioStep step, bool blockInteraction, params string[] actors) =>
        step.ThenAll(actors.Select(Appears)).Then(new ShowObjectShapeProjector(actors, blockInteraction));

    /// <summary>Highlights the actor with the camera on it, until it leaves.</summary>
    public static IScenarioStep PointAt(string actor, bool blockInteraction = false) =>
        HighlightOnArea(actor, blockInteraction).Or(FixCamera(actor));

    /// <summary>
    /// Highlights a place together with its button on the HUD, with the camera on the place. The player can click either.
    /// </summary>
    public static IScenarioStep PointAt(string place, string hudButton) =>
        HighlightOnArea(place, [hudButton], blockInteraction: false).Or(FixCamera(place));
}
