using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>
/// Without OpenGL 3.3 the library warns, and crashes before its call to open the window returns.
/// No exception can pass through that call, so the program ends at the warning.
/// </summary>
internal static unsafe class OpenGLCheck
{
    // How warnings about the window's OpenGL context begin, on Linux, Windows and macOS.
    private static readonly string[] _contexts = ["GLX: ", "WGL: ", "NSGL: "];

    public static void OpenWindow(int width, int height, string title)
    {
        Raylib.SetTraceLogCallback(&Receive);
        Raylib.InitWindow(width, height, title);
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Receive(int level, sbyte* format, sbyte* arguments)
    {
        var warning = Logging.GetLogMessage((nint)format, (nint)arguments);
        if (!_contexts.Any(warning.Contains))
        {
            Console.Error.WriteLine(warning);
            return;
        }

        ErrorOutput.Show(NoWindowException.WithoutOpenGL.Message);
        Environment.Exit(1);
    }
}
