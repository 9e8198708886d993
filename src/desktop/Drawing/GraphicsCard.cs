using System.Runtime.InteropServices;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>What draws: a graphics card, or the processor in its stead.</summary>
internal static unsafe class GraphicsCard
{
    private const uint Renderer = 0x1F01;

    /// <summary>
    /// Whether the processor does the drawing, as happens on Linux. It takes a window to find out, so this opens one that nobody
    /// sees and closes it again: how the real one is opened depends on the answer.
    /// </summary>
    public static bool IsMissing()
    {
        if (!OperatingSystem.IsLinux()) return false;
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(64, 64, "");
        if (!Raylib.IsWindowReady()) return false;
        var name = NativeLibrary.TryLoad(Rlgl.NativeLibName, typeof(Raylib).Assembly, null, out var library)
            && NativeLibrary.TryGetExport(library, "glad_glGetString", out var getString)
            ? Marshal.PtrToStringUTF8((nint)(*(delegate* unmanaged<uint, byte*>*)getString)(Renderer)) : null;
        Raylib.CloseWindow();
        return name is not null && (name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal));
    }
}
