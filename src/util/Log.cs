/*
 * Passes errors and debug lines to the installed printers, in the order of their installation. The
 * printers are in an immutable array that is replaced as a whole, so a running loop keeps the
 * array it began with while another thread installs or clears. Without printers, messages are
 * dropped.
 */
using System.Collections.Immutable;

namespace Shared.Platform.Logger;

/// <summary>Writes log lines and errors, which may come from any thread.</summary>
public interface ILogPrinter
{
    void Info(string module, string message);
    void Error(Exception? exception);
}

/// <summary>The log of the whole program.</summary>
public static class Log
{
    private static ImmutableArray<ILogPrinter> _printers = [];

    /// <summary>
    /// Update tries again if another thread replaced the array meanwhile, so no printer gets lost.
    /// </summary>
    public static void InstallPrinter(ILogPrinter printer) =>
        ImmutableInterlocked.Update(ref _printers, static (all, one) => all.Add(one), printer);
    public static void ClearPrinters() => _printers = [];

    public static void Error(Exception? exception)
    {
        foreach (var printer in _printers) printer.Error(exception);
    }

    /// <summary>
    /// This exception is never thrown, so it has no stack trace.
    /// </summary>
    public static void Error(string exception) => Error(new InvalidOperationException(exception));

    public static void Debug(string message) => Print("", message);
    public static void Debug<T>(string message) => Print(typeof(T).FullName ?? typeof(T).Name, message);

    private static void Print(string module, string message)
    {
        foreach (var printer in _printers) printer.Info(module, message);
    }
}
