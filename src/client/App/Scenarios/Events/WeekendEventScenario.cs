using Game.App.Scenarios.Actors;
using Game.Managers;
using Game.UI.Events;
using Game.UI.ScenarioPopups;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;

namespace Game.App.Scenarios.Events;

/// <summary>The story of the weekend event: a dialogue at its start and one for each chest, repeated in every event.</summary>
public static class WeekendEventScenario
{
    public const string StoryLine = "WeekendEvents_";

    private static readonly DialogueMessageContext[] _start =
    [
        Moon.Says("thevent.moon.start_telescope_moon"),
        Kitty.Says("thevent.moon.start_hid_kitty"),
        Moon.Says("thevent.moon.start_observatory_moon"),
        Moon.Says("thevent.moon.start_star_gone_moon"),
        Kitty.Says("thevent.moon.start_help_find_tools_kitty"),
    ];

    private static readonly DialogueMessageContext[][] _chests =
    [
        [
            Kitty.Says("thevent.moon.chestobtaining_telescope_stars_kitty"),
            Moon.Says("thevent.moon.chestobtaining_telescope_seriously_moon"),
            Moon.Says("thevent.moon.chestobtaining_telescope_hat_moon"),
        ],
        [
            Moon.Says("thevent.moon.chestobtaining_hat_stars_moon"),
            Kitty.Says("thevent.moon.chestobtaining_hat_evil_kitty"),
            Moon.Says("thevent.moon.chestobtaining_hat_sure_moon"),
            Moon.Says("thevent.moon.chestobtaining_hat_map_moon"),
        ],
        [
            Moon.Says("thevent.moon.chestobtaining_map_missing_moon"),
            Lucky.Says("thevent.moon.chestobtaining_map_overreact_lucky"),
            Moon.Says("thevent.moon.chestobtaining_map_meteorites_moon"),
            Lucky.Says("thevent.moon.chestobtaining_map_wishes_lucky"),
            Moon.Says("thevent.moon.chestobtaining_map_help_moon"),
        ],
        [
            Moon.Says("thevent.moon.finish_return_moon"),
            Lucky.Says("thevent.moon.finish_cute_lucky"),
            Kitty.Says("thevent.moon.finish_noplace_kitty"),
            Lucky.Says("thevent.moon.finish_astrocat_lucky"),
            Moon.Says("thevent.moon.finish_thank_moon"),
        ],
    ];

    private static string? CurrentEventName => GameManager.GameArea.ThEventManager.CurrentEventName;

    /// <returns>A task that ends with the dialogue, or is already completed if no dialogue is due.</returns>
    public static Task Start() => Tell("Start_", _start, CurrentEventName);

    /// <inheritdoc cref="Start"/>
    public static Task ChestObtaining(int chestIndex) => ChestObtaining(chestIndex, CurrentEventName);

    /// <summary>
    /// Shows the dialogue for a chest of the named event. Read the event's name before the last chest is collected, because that ends the
    /// event.
    /// </summary>
    public static Task ChestObtaining(int chestIndex, string? eventName) =>
        _chests.ElementAtOrDefault(chestIndex) is { } lines ? Tell($"Chest{chestIndex}_", lines, eventName) : Task.CompletedTask;

    private static Task Tell(string piece, DialogueMessageContext[] lines, string? eventName) =>
        eventName is { Length: > 0 } && ScenarioActor.Context is { } context
            ? DialogueOn(nameof(ThEventPopup), lines).Persist(StoryLine + piece + eventName).Invoke(context)
            : Task.CompletedTask;
}
