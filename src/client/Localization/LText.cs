using System.Text;
using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.Platform.Logger;
using Util;

namespace Game.Localization;

/// <summary>
/// Shows the text of a key on the label of the same object, in the player's language and with values in place of {placeholders}.
/// It can also reveal the text bit by bit, like a typewriter.
/// </summary>
public sealed class LText : UiComponent
{
    private const float LeastStepsPerSecond = 60;

    private List<ReplaceEntry>? _replacementsList;
    private StringBuilder? _sb;
    private TaskCompletionSource<bool>? _teletypeFinished;
    private int[] _teletypeStepLengths = [];
    private int _currentTeletypeStep;

    /// <summary>Raised after the label's text has been updated.</summary>
    public event Action? OnTextChanged;

    [SceneField] public string? TextId { get; set; }

    /// <summary>Whether the label is always made as wide as its text.</summary>
    [SceneField] public bool AutoAdjustWidth { get; set; }

    /// <summary>The text that the label shows.</summary>
    public string Text { get; private set; } = "";

    /// <summary>The values of the placeholders by name. If null, the text is shown unchanged, including its braces.</summary>
    public IReadOnlyDictionary<string, object?>? TextReplacements { get; private set; }

    public Label? Script => field ??= Object.Get<Label>();

    public bool IsTeletypeActive => _teletypeFinished is { Task.IsCompleted: false };

    /// <summary>Shows the text of a key on a label, and follows changes of the language.</summary>
    public static void Translate(Label label, string key)
    {
        if (label.Object.Get<LText>() is { } text) text.ChangeTextId(key);
        else label.Object.Add(new LText { TextId = key });
    }

    public void ChangeTextId(string? newTextId)
    {
        TextId = newTextId;
        ForceUpdate();
    }

    public void SetTextParams(TextParams textParams)
    {
        TextReplacements = textParams.Params;
        ChangeTextId(textParams.TextID);
    }

    public void SetTextReplacement(string key, object? value, bool needRefresh = true)
    {
        if (TextReplacements is not Dictionary<string, object?> own)
            TextReplacements = own = TextReplacements is null ? [] : new(TextReplacements);
        own[key] = value;
        if (needRefresh) ForceUpdate();
    }

    public void SetTextReplacements(IReadOnlyDictionary<string, object?>? textReplacements, bool needRefresh = true)
    {
        TextReplacements = textReplacements;
        if (needRefresh) ForceUpdate();
    }

    public void ForceUpdate()
    {
        if (Script is not null) UpdateText();
    }

    public void SetColor(Color color)
    {
        if (Script is { } label) label.Color = color;
    }

    /// <summary>Reveals the text word by word or letter by letter: one step per frame, and more in a long frame.</summary>
    /// <returns>Completes when the whole text is visible.</returns>
    public Task StartTeletype(TeletypeType type)
    {
        if (Script is not { } label) return Task.CompletedTask;
        StopTeletype();
        _teletypeFinished = new();
        label.VisibleCharacters = 0;
        _teletypeStepLengths = type == TeletypeType.Word
            ? [.. label.Text.Split(' ').Select(word => word.Length + 1)]
            : [.. Enumerable.Repeat(1, label.Text.Length)];
        _currentTeletypeStep = -1;
        GameManager.Instance.FrameUpdate += WriteOn;
        return _teletypeFinished.Task;
    }

    /// <summary>Shows the rest of the text at once.</summary>
    public void StopTeletype()
    {
        if (!IsTeletypeActive) return;
        // When the game ends, the GameManager, which owns the event, is destroyed before this component.
        GameManager.Instance?.FrameUpdate -= WriteOn;
        Script!.VisibleCharacters = int.MaxValue;
        _teletypeFinished!.SetResult(true);
    }

    /// <summary>Completes when the text that <see cref="StartTeletype"/> started last is fully visible.</summary>
    public Task GetTeletypeFinished() => _teletypeFinished?.Task ?? Task.CompletedTask;

    protected override void OnCreated()
    {
        Listen(() => LocalizationManager.LocalizationChanged += Retranslate, () => LocalizationManager.LocalizationChanged -= Retranslate);
        if (!string.IsNullOrEmpty(TextId)) ForceUpdate();
    }

    protected override void OnDisabled() => StopTeletype();

    /// <summary>A disabled component leaves the label's text as it is.</summary>
    private void Retranslate()
    {
        if (Enabled) ForceUpdate();
    }

    private void UpdateText()
    {
        if (GameManager.Instance is not { } gameManager)
        {
            Show(TextId ?? "");
            return;
        }
        SwapFont(gameManager);
        Text = LocalizationManager.Instance.Get(TextId);
        Text = ReplaceText(Text, TextReplacements, _replacementsList ??= [], _sb ??= new());
        Show(Text);
        OnTextChanged.TryInvoke();
    }

    private void Show(string text)
    {
        Script!.Text = text;
        if (!AutoAdjustWidth) return;
        Rect.WidthMode = SizeMode.Fixed;
        Rect.SetSize(new(Script.PreferredWidth, Rect.Size.Y));
    }

    private void SwapFont(GameManager gameManager)
    {
        try { Script!.Font = gameManager.Fonts.GetFontReplacement(Script.Font ?? World.Canvases.Theme.DefaultFont); }
        catch (Exception e) { Log.Error(new InvalidOperationException($"LText: {Object.InParents<Popup>()?.GetType().Name}..{Object.Name}", e)); }
    }

    /// <summary>The text with values in place of its placeholders.</summary>
    public static string Fill(string text, IReadOnlyDictionary<string, object?>? values) => ReplaceText(text, values, [], new());

    private static string ReplaceText(string text, IReadOnlyDictionary<string, object?>? values,
        List<ReplaceEntry> found, StringBuilder result)
    {
        if (values is null) return text;
        result.Clear();
        var rest = FindPlaceholders(text, found);
        foreach (var (start, brace, name) in found)
            result.Append(text, start, brace - start)
                .Append(Replace(name!, values.TryGetValue(name!, out var value) ? value : LocalizationManager.Missing(name)));
        return result.Append(text, rest, text.Length - rest).ToString();
    }

    /// <returns>The index at which the text after the last placeholder begins.</returns>
    private static int FindPlaceholders(string text, List<ReplaceEntry> found)
    {
        found.Clear();
        var entry = ReplaceEntry.Empty;
        for (var i = 0; i < text.Length; i++)
        {
            // A second opening brace starts a new placeholder; the first one was plain text.
            if (text[i] == '{') entry = entry with { StartReplacePosition = i };
            else if (text[i] == '}' && entry.IsStarted)
            {
                found.Add(entry with { Word = text[(entry.StartReplacePosition + 1)..i] });
                entry = ReplaceEntry.Empty with { StartPosition = i + 1 };
            }
        }
        return entry.StartPosition;
    }

    private static string Replace(string name, object? value)
    {
        if (name.StartsWith("id", StringComparison.Ordinal)) return LocalizationManager.Instance.Get(value?.ToString());
        if (name != "image") return value?.ToString() ?? LocalizationManager.Missing(null);
        return value?.ToString()?.Split(':') is [var atlas, var sprite, ..] ? $"<sprite=\"{atlas}\" name=\"{sprite}\">" : "";
    }

    private void WriteOn()
    {
        var stepsLeft = _teletypeStepLengths.Length - 1 - _currentTeletypeStep;
        if (stepsLeft == 0) StopTeletype();
        var stepsDue = Math.Max(1, (int)MathF.Round(World.Clock.Delta * LeastStepsPerSecond));
        for (var i = 0; i < Math.Min(stepsDue, stepsLeft); i++) Script!.VisibleCharacters += _teletypeStepLengths[++_currentTeletypeStep];
    }
}
