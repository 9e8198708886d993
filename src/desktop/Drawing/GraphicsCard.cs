using System.Runtime.InteropServices;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>What draws: a graphics card, or the processor in its stead, as happens on Linux.</summary>
internal static unsafe partial class GraphicsCard
{
    private const uint Renderer = 0x1F01;

    /// <summary>Whether a window has a place to open. The library takes it for granted, and without one it crashes.</summary>
    // It is asked once and never let go: a virtual screen begins anew when its last visitor leaves, and refuses the next one meanwhile.
    public static bool HasScreen { get; } = !OperatingSystem.IsLinux() || XOpenDisplay(0) != 0;

    /// <summary>A guess, for the time before there is a window.</summary>
    public static bool IsLikely => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>Whether the processor does the drawing. The window has to be open.</summary>
    public static bool IsMissing
    {
        get
        {
            var getString = (delegate* unmanaged<uint, nint>)Function("glGetString");
            if (getString == null) return false;
            var name = Marshal.PtrToStringUTF8(getString(Renderer)) ?? "";
            return name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal);
        }
    }

    /// <summary>A function of OpenGL that the library has no call for; 0 on systems where it keeps them to itself.</summary>
    public static nint Function(string name) =>
        NativeLibrary.TryLoad(Rlgl.NativeLibName, typeof(Raylib).Assembly, null, out var library)
        && NativeLibrary.TryGetExport(library, "glad_" + name, out var variable) ? *(nint*)variable : 0;

    [LibraryImport("libX11.so.6")]
    private static partial nint XOpenDisplay(nint name);
}
