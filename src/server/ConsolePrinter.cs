using System.Reflection;
using Shared.Platform.Logger;
using Shared.Player;

namespace Moxa.Server;

/// <summary>
/// Prints the log immediately, from any thread. A malicious client can cause errors as fast as the network allows, with any text in them.
/// So only the first error of each kind is printed with its stack trace. The others take a short line each, up to a limit per minute.
/// </summary>
/// <param name="errors">Errors are written here. If null, they are written to the console.</param>
public sealed class ConsolePrinter(TextWriter? errors = null) : ILogPrinter
{
    private const int MostInAMinute = 100;
    private const int LongestLine = 200;
    private const int LongestStack = 8000;

    private readonly Lock _lock = new();
    private readonly HashSet<(Type, MethodBase?)> _told = [];
    private long _minute;
    private int _count;

    public void Info(string module, string message) => Console.WriteLine($"{PlayerTracker.Now()}{module} {message}");

    public void Error(Exception? exception)
    {
        if (exception is null) return;
        lock (_lock)
        {
            var minute = Environment.TickCount64 / 60_000;
            if (minute != _minute)
            {
                if (_count > MostInAMinute) Print($"{_count - MostInAMinute} more errors came in that minute.");
                (_minute, _count) = (minute, 0);
            }

            var cause = exception.GetBaseException();
            var isNew = _told.Add((cause.GetType(), cause.TargetSite));
            if (++_count > MostInAMinute && !isNew) return;
            Print(isNew
                ? Cut($"{exception}", LongestStack)
                : Cut($"{cause.GetType()}: {cause.Message}", LongestLine).ReplaceLineEndings(" "));
        }
    }

    private static string Cut(string text, int longest) => text.Length <= longest ? text : $"{text.AsSpan(0, longest)}…";

    private void Print(string text) => (errors ?? Console.Error).WriteLine($"{PlayerTracker.Now()}{text}");
}
