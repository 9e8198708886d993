using System.Runtime.InteropServices;
using Raylib_cs;

namespace Moxa.Desktop.Drawing;

/// <summary>Whether there is a graphics card, or a software renderer in its place, as happens on Linux.</summary>
internal static unsafe partial class GraphicsCard
{
    private const string X11 = "libX11.so.6";
    private const uint Renderer = 0x1F01;

    /// <summary>Whether there is a screen to open a window on. The library crashes without one.</summary>
    // The connection is opened once and kept: a virtual screen resets when its last client leaves, and refuses new ones meanwhile.
    public static bool HasScreen { get; } = !OperatingSystem.IsLinux() || NativeLibrary.TryLoad(X11, out _) && XOpenDisplay(0) != 0;

    /// <summary>Whether Raylib's own library can be loaded here.</summary>
    public static bool HasLibrary => TryLoadLibrary(out _);

    /// <summary>A guess whether there is a card, for the time before the window is open.</summary>
    public static bool IsLikely => !OperatingSystem.IsLinux() || Directory.Exists("/dev/dri");

    /// <summary>Whether the processor does the drawing. The window has to be open.</summary>
    public static bool IsEmulated
    {
        get
        {
            var getString = (delegate* unmanaged<uint, nint>)Function("glGetString");
            if (getString == null) return false;
            var name = Marshal.PtrToStringUTF8(getString(Renderer)) ?? "";
            return name.Contains("llvmpipe", StringComparison.Ordinal) || name.Contains("softpipe", StringComparison.Ordinal);
        }
    }

    /// <summary>The address of an OpenGL function that the library doesn't wrap; 0 if the function isn't available.</summary>
    public static nint Function(string name) =>
        TryLoadLibrary(out var library) && NativeLibrary.TryGetExport(library, "glad_" + name, out var variable) ? *(nint*)variable : 0;

    private static bool TryLoadLibrary(out nint library) =>
        NativeLibrary.TryLoad(Rlgl.NativeLibName, typeof(Raylib).Assembly, null, out library);

    [LibraryImport(X11)]
    private static partial nint XOpenDisplay(nint name);
}
