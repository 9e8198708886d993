using System.Numerics;
using Game.App.Scenarios.Steps.Ui.Popup;
using Game.UI.ScenarioPopups;
using Shared.Assets;
using Shared.Platform.Scenarios;

namespace Game.App.Scenarios;

/// <summary>Describes a speech: bubbles at one actor, one after the other. Position, offset and radius count for all of them.</summary>
public interface ITutorialSpeechBuilder : IScenarioStep
{
    ITutorialSpeechBuilder SetPosition(TutorialPosition position);
    ITutorialSpeechBuilder SetOffset(Vector2 offset);
    ITutorialSpeechBuilder SetRadius(float radius);

    /// <summary>A bubble that closes when the trigger ends and, with useOverlayClick, also on a click anywhere.</summary>
    ITutorialSpeechBuilder AddText(TextParams text, IScenarioStep? trigger, bool useOverlayClick);
    ITutorialSpeechBuilder AddText(string text, IScenarioStep? trigger, bool useOverlayClick) =>
        AddText(TextParams.Format(text), trigger, useOverlayClick);

    /// <summary>A bubble with a button.</summary>
    ITutorialSpeechBuilder AddText(TextParams text, string? button);
    ITutorialSpeechBuilder AddText(string text, string? button) => AddText(TextParams.Format(text), button);

    /// <summary>A bubble that closes with a click anywhere.</summary>
    ITutorialSpeechBuilder AddTextPart(TextParams text) => AddText(text, "");
    ITutorialSpeechBuilder AddTextPart(string text) => AddText(text, "");
}

/// <summary>
/// Waits for its actor, and shows the bubbles while the actor is present. Where a text's parameter is the name of a slot, the bubble shows
/// the slot's value.
/// </summary>
public sealed class TutorialSpeech(string actor) : ITutorialSpeechBuilder
{
    private readonly List<(TextParams Text, string? Button, IScenarioStep? Trigger)> _bubbles = [];
    private TutorialPosition _position;
    private Vector2 _offset;
    private float _radius;

    public ITutorialSpeechBuilder SetPosition(TutorialPosition position) => Set(ref _position, position);
    public ITutorialSpeechBuilder SetOffset(Vector2 offset) => Set(ref _offset, offset);
    public ITutorialSpeechBuilder SetRadius(float radius) => Set(ref _radius, radius);

    public ITutorialSpeechBuilder AddText(TextParams text, IScenarioStep? trigger, bool useOverlayClick) =>
        Add(text, useOverlayClick ? "" : null, trigger);

    public ITutorialSpeechBuilder AddText(TextParams text, string? button) => Add(text, button, trigger: null);

    public Task Invoke(IScenarioContext context)
    {
        // Lazy: the slots are read when a bubble is shown.
        var steps = _bubbles.Select(bubble =>
            new ShowSpeechPopup(new(_position, Resolve(bubble.Text, context), bubble.Button, bubble.Trigger, _offset, _radius), actor));
        return Scenario.Sequence(steps).WithSlot(actor).Invoke(context);
    }

    private static TextParams Resolve(TextParams text, IScenarioContext context) => TextParams.Format(
        text.TextID, text.Params?.ToDictionary(pair => pair.Key, pair => context.Storage.GetValue($"{pair.Value}") ?? pair.Value));

    private TutorialSpeech Add(TextParams text, string? button, IScenarioStep? trigger)
    {
        _bubbles.Add((text, button, trigger));
        return this;
    }

    private TutorialSpeech Set<T>(ref T setting, T value)
    {
        setting = value;
        return this;
    }
}
