using System.Diagnostics;
using System.Runtime.InteropServices;

namespace GameBenchmarks;

/// <summary>The processor time of this thread. Unlike elapsed time, it hardly changes when the machine is busy.</summary>
public static class ThreadTime
{
    private const int ThreadClock = 3;

    /// <summary>
    /// The thread's processor time since some moment in the past. Only Linux tells it; elsewhere this is the elapsed time.
    /// </summary>
    public static double Milliseconds => OperatingSystem.IsLinux() && GetTime(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int GetTime(int clock, out TimeSpec time);

    private readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
