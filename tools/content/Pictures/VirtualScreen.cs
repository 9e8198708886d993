/*
 * Starts Xvfb, runs the same executable with the same arguments on its display, and hands back the
 * exit code of that run.
 */
using System.Diagnostics;

namespace Moxa.Content.Pictures;

/// <summary>On a machine without a screen, runs this program once more on a virtual one.</summary>
internal static class VirtualScreen
{
    /// <summary>
    /// False in the second run, because RunAgain sets DISPLAY for it; otherwise each run would
    /// start another.
    /// </summary>
    public static bool IsNeeded => OperatingSystem.IsLinux()
        && Environment.GetEnvironmentVariable("DISPLAY") is null or ""
        && Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is null or "";

    public static int RunAgain(string[] arguments)
    {
        using var screen = Process.Start(new ProcessStartInfo("Xvfb", "-displayfd 1 -screen 0 2560x1440x24 -nolisten tcp")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        }) ?? throw new InvalidOperationException("Xvfb doesn't start.");
        try
        {
            var again = new ProcessStartInfo(Environment.ProcessPath!, arguments);
            // Xvfb writes the number of its display once it is ready, so this line also waits for
            // it; 99 becomes ":99".
            again.Environment["DISPLAY"] = ":" + screen.StandardOutput.ReadLine();
            using var self = Process.Start(again)!;
            self.WaitForExit();
            return self.ExitCode;
        }
        finally { screen.Kill(); }
    }
}
