using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>The C library's heap on Linux. It holds images while they are decoded, and all memory of a software renderer.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1, MmapThreshold = -3, ArenaMax = -8;

    /// <summary>
    /// Blocks above this many bytes get pages of their own, which return to the system when they are freed. During the start the limit is
    /// higher: the start makes and frees so many medium-sized blocks that fresh pages for each would take half a second.
    /// </summary>
    private const int OwnPagesAtStart = 2 << 20, OwnPages = 128 << 10;

    private static readonly delegate* unmanaged<int, int, int> _mallopt = (delegate* unmanaged<int, int, int>)Function("mallopt");
    private static readonly delegate* unmanaged<nuint, int> _trim = (delegate* unmanaged<nuint, int>)Function("malloc_trim");

    /// <summary>
    /// Makes the heap return freed memory to the system. By default, it may keep tens of megabytes for each thread.
    /// </summary>
    public static void GiveBackFreedMemory()
    {
        if (_mallopt == null) return;
        _mallopt(ArenaMax, 1);
        _mallopt(MmapThreshold, OwnPagesAtStart);
        // Keep up to 16 MB of free memory, because each frame needs some again.
        _mallopt(TrimThreshold, 16 << 20);
    }

    /// <summary>
    /// Returns the gaps between the blocks in use to the system, which takes some milliseconds. Don't call it during the start, because it
    /// also lowers the limit to <see cref="OwnPages"/>.
    /// </summary>
    public static void Trim()
    {
        if (_mallopt != null) _mallopt(MmapThreshold, OwnPages);
        if (_trim != null) _trim(0);
    }

    // Not every C library has these functions.
    private static nint Function(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var export) ? export : 0;
}
