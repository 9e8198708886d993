using Game.Analytics;
using Game.Utility;
using Moxa.Engine.Drawing;
using Shared.Platform.Logger;
using Util;

namespace Game.App;

/// <summary>Prints errors on the main thread, line by line and in red. Info messages aren't printed.</summary>
/// <param name="mainThread">The queue in which errors of other threads wait to be printed.</param>
/// <param name="print">Takes one line of rich text.</param>
public sealed class AppLogPrinter(MainThreadQueue mainThread, Action<string> print) : ILogPrinter
{
    // The colour of a module is multiplied by the module's visibility. At 0 the colour is transparent, which marks a silent module.
    private const float NetworkLoggerVisibility = 1, ServiceLoggerVisibility = 1, AppLoggerVisibility = 1, GameFeatureLoggerVisibility = 0;
    private const float CommandLoggerVisibility = 1, GameAreaLoggerVisibility = 1, LocalizationLoggerVisibility = 0;
    private const float ManagerLoggerVisibility = 1, GameboardLoggerVisibility = 0, ScenarioLoggerVisibility = 1;
    private const float TreasureHuntingLoggerVisibility = 0, IntegrationLoggerVisibility = 0;

    private static readonly Color _red = new(1, 0, 0), _green = new(0, 1, 0), _yellow = new(1, 0.92f, 0.016f);
    private static readonly Color _magenta = new(1, 0, 1), _gray = new(0.5f, 0.5f, 0.5f);

    private static readonly (string Prefix, Color Color, float Visibility)[] _colors =
    [
        ("Shared.Platform.Network", Color.White, NetworkLoggerVisibility),
        ("Shared.Platform.Service", _yellow, ServiceLoggerVisibility),
        ("Shared.Platform.Exec.Queue", _green, ServiceLoggerVisibility),
        ("Shared.App", _green, AppLoggerVisibility),
        ("Shared.App.Features.Game", _magenta, GameFeatureLoggerVisibility),
        ("Shared.Game.Commands", Color.White, CommandLoggerVisibility),
        ("Shared.GameArea", Color.White, GameAreaLoggerVisibility),
        ("Game.Localization", _red, LocalizationLoggerVisibility),
        ("Game.Managers", _green, ManagerLoggerVisibility),
        ("Game.Integrations", _green, IntegrationLoggerVisibility),
        ("Game.Gameboard", _yellow, GameboardLoggerVisibility),
        ("Shared.Platform.Exec.Scenarios", _magenta, ScenarioLoggerVisibility),
        ("Game.App.Scenarios.Actors", _magenta, ScenarioLoggerVisibility),
        ("Game.TreasureHunting", _green, TreasureHuntingLoggerVisibility),
        ("Game.UI.TreasureHunting", new(0, 1, 0.3f), TreasureHuntingLoggerVisibility),
        ("Shared.TreasureHunting", new(0, 1, 0.8f), TreasureHuntingLoggerVisibility),
    ];

    /// <summary>The colour for a module's info messages. The first prefix that fits decides, and modules without one are grey.</summary>
    public static Color GetColor(string module)
    {
        foreach (var (prefix, color, visibility) in _colors)
            if (module.StartsWith(prefix, StringComparison.Ordinal)) return Color.Lerp(Color.Clear, color, visibility);
        return _gray;
    }

    /// <summary>Puts colour tags around each line of a text, so that the lines can be printed separately.</summary>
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
