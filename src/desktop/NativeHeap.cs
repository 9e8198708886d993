using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>The C library's heap on Linux. It holds pictures while they are unpacked, and all that a software renderer has.</summary>
internal static unsafe class NativeHeap
{
    private const int TrimThreshold = -1, MmapThreshold = -3, ArenaMax = -8;

    /// <summary>Left to itself the heap learns to keep blocks of up to 32 MB that were freed, and does so for each thread apart.</summary>
    public static void GiveBackFreedMemory()
    {
        // Not every C library has it.
        if (!OperatingSystem.IsLinux() || !NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "mallopt", out var export))
            return;
        var mallopt = (delegate* unmanaged<int, int, int>)export;
        mallopt(ArenaMax, 1);
        mallopt(MmapThreshold, 128 << 10);
        // What each frame takes and frees isn't worth giving back.
        mallopt(TrimThreshold, 16 << 20);
    }
}
