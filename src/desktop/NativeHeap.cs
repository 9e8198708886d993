using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>The C library's heap on Linux. It holds pictures while they are unpacked, and all that a software renderer has.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1, MmapThreshold = -3, ArenaMax = -8;

    private static readonly delegate* unmanaged<nuint, int> _trim = (delegate* unmanaged<nuint, int>)Function("malloc_trim");

    /// <summary>Left to itself the heap learns to keep blocks of up to 32 MB that were freed, and does so for each thread apart.</summary>
    public static void GiveBackFreedMemory()
    {
        var mallopt = (delegate* unmanaged<int, int, int>)Function("mallopt");
        if (mallopt == null) return;
        mallopt(ArenaMax, 1);
        mallopt(MmapThreshold, 128 << 10);
        // What each frame takes and frees isn't worth giving back.
        mallopt(TrimThreshold, 16 << 20);
    }

    /// <summary>Gives back the gaps between the blocks that are in use. It takes some milliseconds.</summary>
    public static void Trim()
    {
        if (_trim != null) _trim(0);
    }

    // Not every C library has them.
    private static nint Function(string name) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), name, out var export) ? export : 0;
}
