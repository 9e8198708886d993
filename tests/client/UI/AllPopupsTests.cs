using System.Text.RegularExpressions;
using Game.Localization;
using Game.UI;
using Moxa.Content.Pictures;
using Moxa.Engine.Ui;

namespace ClientTests;

/// <summary>
/// Opens all popups with their samples. New popups are included automatically. MOXA_POPUP=Shop opens only those with Shop in their name.
/// </summary>
public sealed partial class AllPopupsTests
{
    /// <summary>How far a text may reach beyond its label, in canvas units, because nobody sees that.</summary>
    private const float Slack = 3;

    private static readonly string _only = Environment.GetEnvironmentVariable("MOXA_POPUP") ?? "";
    private readonly SortedSet<string> _faults = [];

    [GeneratedRegex(@"XX_.*_XX|\{\w+\}")]
    private static partial Regex MissingOrUnfilled { get; }

    [Fact]
    public void Every_popup_class_has_a_sample()
    {
        var without = PopupSample.PopupClasses.Except(PopupSample.All.Select(sample => sample.Popup)).Select(type => type.Name).ToList();
        Assert.True(without.Count == 0, $"Give them a DebugOpen or a [Sample]: {string.Join(", ", without)}");
    }

    [Fact]
    public void Every_popup_opens_filled_in_every_language_and_leaves_nothing_behind()
    {
        var samples = PopupSample.All.Where(sample => sample.Name.Contains(_only)).ToLookup(sample => sample.NeedsOwnTown);
        foreach (var sharingTown in samples[false].GroupBy(sample => sample.Days)) Walk(new(sharingTown));
        foreach (var sample in samples[true]) Walk(new([sample]));
        Assert.True(_faults.Count == 0, string.Join('\n', _faults.Prepend("")));
    }

    /// <summary>A sample that fails may block the popup queue, so the samples after it get a new town.</summary>
    private void Walk(Queue<PopupSample> samples)
    {
        while (samples.Count > 0)
        {
            using var town = new TestTown(days: samples.Peek().Days) { ExpectsErrors = true };
            town.Run(seconds: 2);
            // A played town may begin with a dialog of its own, such as a new level.
            RunUntil(town, PopupSample.MakeRoom);
            while (samples.TryDequeue(out var sample))
                if (!TryInEveryLanguage(town, sample)) break;
        }
    }

    private bool TryInEveryLanguage(TestTown town, PopupSample sample)
    {
        int? listenersBefore = null;
        foreach (var language in LocalizationManager.SupportedLanguages)
        {
            LocalizationManager.Instance.SetLocalization(language);
            var popup = OpenAndClose(town, sample);
            while (town.Errors.TryDequeue(out var error)) _faults.Add($"{sample.Name}: {error}");
            if (popup is null) return false;
            var listeners = ListenerCount.Of(popup, town.Game);
            if (listeners > listenersBefore)
                _faults.Add($"{sample.Name}: each opening leaves {listeners - listenersBefore} more listeners.");
            listenersBefore = listeners;
        }
        return true;
    }

    private Popup? OpenAndClose(TestTown town, PopupSample sample)
    {
        // If the sample has a town of its own, leave all popups open. The sample may need them, such as the HUD of a hunt.
        if (!sample.NeedsOwnTown && !RunUntil(town, PopupSample.MakeRoom))
            Assert.Fail($"{town.Game.UI.Queue.CurrentPromise?.Name} holds up the queue.\n{string.Join('\n', _faults)}");
        var opening = sample.Open();
        if (!RunUntil(town, () => opening.IsFaulted || sample.FindShown() is { IsOpened: true }) || opening.IsFaulted)
        {
            _faults.Add($"{sample.Name} doesn't open. {opening.Exception}");
            return null;
        }
        var popup = sample.FindShown()!;
        town.Run(seconds: 0.2);
        if (popup.IsAlive) foreach (var label in popup.Object.AllInChildren<Label>()) Check(label, sample);
        if (popup.Layer == UIManager.Layers.Hud) return popup;
        popup.SimpleClose();
        if (!RunUntil(town, () => popup.IsClosed)) _faults.Add($"{sample.Name} doesn't close.");
        return popup;
    }

    private void Check(Label label, PopupSample sample)
    {
        var where =
            $"{sample.Name} ({LocalizationManager.CurrentLanguage}): \"{label.Text}\" in {label.Object.Parent!.Name}/{label.Object.Name}";
        if (MissingOrUnfilled.IsMatch(label.Text)) _faults.Add($"{where} is missing or unfilled.");
        var (text, room) = (label.TextSize, label.Rect.Size);
        // A single line may be higher than its label, because a line's height includes much empty space.
        if (text.X > room.X + Slack || label.LineCount > 1 && text.Y > room.Y + Slack) _faults.Add($"{where} takes {text:0} of {room:0}.");
    }

    private static bool RunUntil(TestTown town, Func<bool> isSo)
    {
        var end = town.World.Clock.RealTime + 15;
        var hasHappened = false;
        town.Until(() => (hasHappened = isSo()) || town.World.Clock.RealTime > end);
        return hasHappened;
    }
}
