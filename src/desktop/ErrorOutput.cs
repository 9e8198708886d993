using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>
/// Shows why the game can't start. On Windows a program with a window has no console of its own: it can use that of the terminal
/// in which it was started, and after a double click there is only a message box.
/// </summary>
public static partial class ErrorOutput
{
    private const int OfParent = -1;

    /// <summary>Must be called before the first use of <see cref="Console"/>. Redirected output stays redirected.</summary>
    public static void UseParentConsole()
    {
        if (OperatingSystem.IsWindows()) _ = AttachConsole(OfParent);
    }

    public static void Show(string reason)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null) MessageBox(0, reason, "Moxa", 0);
        else Console.Error.WriteLine(reason);
    }

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(int process);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
