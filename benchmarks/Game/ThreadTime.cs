using System.Diagnostics;
using System.Runtime.InteropServices;

namespace GameBenchmarks;

/// <summary>How long this thread has worked. Unlike the time of day, that is much the same on a busy machine.</summary>
public static class ThreadTime
{
    private const int ThreadClock = 3;

    /// <summary>From some moment in the past. Only Linux is asked; elsewhere it is the time that has passed.</summary>
    public static double Milliseconds => OperatingSystem.IsLinux() && GetTime(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    private static extern int GetTime(int clock, out TimeSpec time);

    private readonly record struct TimeSpec(long Seconds, long Nanoseconds);
}
