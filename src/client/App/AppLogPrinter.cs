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
    private static readonly Color _red = new(1, 0, 0);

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
