using Shared.Platform.Logger;
using Shared.Player;

namespace Moxa.Server;

/// <summary>Prints the log as it comes, from any thread.</summary>
public sealed class ConsolePrinter : ILogPrinter
{
    public void Info(string module, string message) => Console.WriteLine($"{PlayerTracker.Now()}{module} {message}");
    public void Error(Exception? exception) => Console.Error.WriteLine($"{PlayerTracker.Now()}{exception}");
}
