using System.Runtime.InteropServices;

namespace Moxa.Desktop;

/// <summary>
/// Tells whoever started the game why it doesn't run. Windows gives a program with a window no console:
/// it can borrow that of the terminal it was started from, and after a double click there is none.
/// </summary>
public static partial class Refusal
{
    private const int OfParent = -1;

    /// <summary>Before the first use of <see cref="Console"/>. Output that was sent elsewhere still goes there.</summary>
    public static void BorrowConsole()
    {
        if (OperatingSystem.IsWindows()) _ = AttachConsole(OfParent);
    }

    public static void Tell(string reason)
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardError() == Stream.Null) MessageBox(0, reason, "Moxa", 0);
        else Console.Error.WriteLine(reason);
    }

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(int process);

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
