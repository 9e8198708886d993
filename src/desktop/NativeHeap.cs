using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>The C library's heap on Linux. It holds images while they are decoded, and all memory of a software renderer.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1, MmapThreshold = -3, ArenaMax = -8;

    /// <summary>
    /// Larger blocks get pages of their own, which go back when they are freed. The start makes and frees so many blocks of middle size
    /// that fresh pages for each would take half a second.
    /// </summary>
    private const int OwnPagesAtStart = 2 << 20, OwnPages = 128 << 10;

    private static readonly delegate* unmanaged<int, int, int> _mallopt = (delegate* unmanaged<int, int, int>)Function("mallopt");
    private static readonly delegate* unmanaged<nuint, int> _trim = (delegate* unmanaged<nuint, int>)Function("malloc_trim");

    /// <summary>By default the heap raises this threshold to 32 MB by itself, and keeps that much freed memory for each thread.</summary>
    public static void GiveBackFreedMemory()
    {
        if (_mallopt == null) return;
        _mallopt(ArenaMax, 1);
        _mallopt(MmapThreshold, OwnPagesAtStart);
        // What each frame takes and frees isn't worth giving back.
        _mallopt(TrimThreshold, 16 << 20);
    }

    /// <summary>Once the start is over: gives back the gaps between the blocks in use. It takes some milliseconds.</summary>
    public static void Trim()
    {
        if (_mallopt != null) _mallopt(MmapThreshold, OwnPages);
        if (_trim != null) _trim(0);
    }

    // Not every C library has them.
    private static nint Function(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var export) ? export : 0;
}
