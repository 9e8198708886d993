using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>
/// Raylib's only sound device. The system's sound service may hang, restart or lose its last device at any time, and Raylib doesn't tell.
/// </summary>
internal static unsafe partial class SoundDevice
{
    // The size of a music buffer: a third of a second, because on a busy machine the thread that feeds the music may be kept waiting.
    private const int StreamSamples = 16384;
    private const int WindowChanged = 28;
    private const string Alsa = "libasound.so.2";

    /// <summary>A device that hasn't mixed for this long has stopped. Usually it mixes a hundred times a second.</summary>
    private static readonly TimeSpan _longestSilence = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan _wakingInterval = TimeSpan.FromMilliseconds(50);

    private static readonly AutoResetEvent _hasMixed = new(false);
    private static bool _hasFailed;

    /// <summary>
    /// Opens the device, or returns false if the machine has none. If the sound service hangs, this may wait for a minute or more.
    /// </summary>
    public static bool TryOpen()
    {
        // Don't ask the system's library without a sound device or service: it would print many errors.
        var service = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run", "pulse");
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd") && !Directory.Exists(service)) return false;
        // The first failure is printed. The next attempts would print the same, every minute.
        if (_hasFailed) PrintErrors(false);
        Raylib.InitAudioDevice();
        if (_hasFailed) PrintErrors(true);
        _hasFailed = !Raylib.IsAudioDeviceReady();
        if (_hasFailed) return false;
        Raylib.SetAudioStreamBufferSizeDefault(StreamSamples);
        return true;
    }

    /// <summary>Whether the device still asks for sound. Blocks for a few milliseconds if it does, and for two seconds if not.</summary>
    public static bool IsPlaying()
    {
        _hasMixed.Reset();
        Raylib.AttachAudioMixedProcessor(&Mixed);
        var isPlaying = _hasMixed.WaitOne(_longestSilence);
        Raylib.DetachAudioMixedProcessor(&Mixed);
        return isPlaying;
    }

    /// <summary>Closes the device. Returns once the sound service has answered or ended.</summary>
    public static void Close()
    {
        // Raylib waits for its mixing thread to end. If the sound service has ended, the mixing thread waits for it forever, unless a
        // signal interrupts the wait. SIGWINCH is harmless: it only says that the terminal has another size.
        using var handled = OperatingSystem.IsLinux() ? PosixSignalRegistration.Create(PosixSignal.SIGWINCH, _ => { }) : null;
        var threads = OperatingSystem.IsLinux() ? FindMixingThread() : [];
        using var waking = new Timer(_ => Array.ForEach(threads, Interrupt), null, _wakingInterval, _wakingInterval);
        Raylib.CloseAudioDevice();
    }

    /// <summary>
    /// Finds all threads with the current thread's name. The mixing thread is among them, as Linux names a thread after its creator.
    /// </summary>
    private static int[] FindMixingThread()
    {
        var name = File.ReadAllText("/proc/thread-self/comm");
        var threads = Directory.GetDirectories("/proc/self/task").Where(HasName);
        return [.. threads.Select(thread => int.Parse(Path.GetFileName(thread), CultureInfo.InvariantCulture))];

        bool HasName(string thread)
        {
            try { return File.ReadAllText(Path.Combine(thread, "comm")) == name; }
            catch (IOException) { return false; }       // That thread has just ended.
        }
    }

    /// <summary>Sets whether Raylib and the system's library print errors.</summary>
    private static void PrintErrors(bool print)
    {
        Raylib.SetTraceLogLevel(print ? TraceLogLevel.Warning : TraceLogLevel.Error);
        if (OperatingSystem.IsLinux() && NativeLibrary.TryLoad(Alsa, out _)) _ = SetErrorHandler(print ? null : &IgnoreError);
    }

    private static void Interrupt(int thread) => _ = SendSignal(Environment.ProcessId, thread, WindowChanged);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Mixed(void* samples, uint count) => _hasMixed.Set();

    // In C, more arguments follow the format. On Linux, the first five are passed in the same way without them.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void IgnoreError(byte* file, int line, byte* function, int error, byte* format) { }

    [LibraryImport("libc", EntryPoint = "tgkill")]
    private static partial int SendSignal(int process, int thread, int signal);

    /// <summary>Without a handler, the library prints its errors.</summary>
    [LibraryImport(Alsa, EntryPoint = "snd_lib_error_set_handler")]
    private static partial int SetErrorHandler(delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void> handler);
}
