using Game.Analytics;
using Game.Utility;
using Moxa.Engine.Drawing;
using Shared.Platform.Logger;
using Util;

namespace Game.App;

/// <summary>Prints errors, line by line and in red, on the main thread. What is merely worth knowing stays unprinted.</summary>
/// <param name="mainThread">Where errors of other threads wait to be printed.</param>
/// <param name="print">Takes one line of rich text.</param>
public sealed class AppLogPrinter(MainThreadQueue mainThread, Action<string> print) : ILogPrinter
{
    private static readonly Color _white = new(1, 1, 1), _yellow = new(1, 0.92f, 0.016f), _green = new(0, 1, 0), _magenta = new(1, 0, 1), _red = new(1, 0, 0);
    private static readonly Color _gray = new(0.5f, 0.5f, 0.5f), _silent = new(0, 0, 0, 0);

    /// <summary>The first that a module's name begins with is the module's own. A silent one isn't worth a look.</summary>
    private static readonly (string Prefix, Color Color)[] _colors =
    [
        ("Shared.Platform.Network", _white),
        ("Shared.Platform.Service", _yellow),
        ("Shared.Platform.Exec.Queue", _green),
        ("Shared.App", _green),
        ("Shared.App.Features.Game", _silent),
        ("Shared.Game.Commands", _white),
        ("Shared.GameArea", _white),
        ("Game.Localization", _silent),
        ("Game.Managers", _green),
        ("Game.Integrations", _silent),
        ("Game.Gameboard", _silent),
        ("Shared.Platform.Exec.Scenarios", _magenta),
        ("Game.App.Scenarios.Actors", _magenta),
        ("Game.TreasureHunting", _silent),
        ("Game.UI.TreasureHunting", _silent),
        ("Shared.TreasureHunting", _silent),
    ];

    public static Color GetColor(string module)
    {
        foreach (var (prefix, color) in _colors) if (module.StartsWith(prefix, StringComparison.Ordinal)) return color;
        return _gray;
    }

    /// <summary>Colours a text so that each of its lines can stand alone.</summary>
    public static string EscapeColor(string message, Color color)
    {
        var start = $"<color={color.GetAsSpecialString()}>";
        return start + message.Replace("\n", "</color>\n" + start, StringComparison.Ordinal) + "</color>";
    }

    public void Info(string module, string message) { }

    public void Error(Exception? exception)
    {
        if (exception is null) return;
        var cause = exception.GetBaseException();
        var text = $"[{DateTime.Now}] [{cause.GetType().Namespace}] {cause}";
        if (SynchronizationContext.Current == mainThread) Report(exception, text);
        else mainThread.Post(() => Report(exception, text));
    }

    private void Report(Exception exception, string text)
    {
        CrashAnalyticsAdapter.RecordException(exception);
        AnalyticsTracker.TrackError(exception);
        foreach (var line in EscapeColor(text, _red).Split('\n')) print(line);
    }
}
