using System.Runtime.InteropServices;
using Moxa.Engine.Input;

namespace Moxa.Desktop;

/// <summary>
/// Tells on Windows which mouse buttons were pressed in the window. The library doesn't, and Windows also sends the window releases whose
/// press went elsewhere: a double click on the title bar maximises the window with its second press, and the game gets the release.
/// </summary>
internal static unsafe partial class PressHook
{
    // Windows' numbers for a hook that sees each message which a thread receives, and for the messages.
    private const int ReceivedMessages = 3;
    private const uint LeftDown = 0x201, RightDown = 0x204, MiddleDown = 0x207;

    // The hook belongs to the thread that installs it, as does the window.
    [ThreadStatic] private static bool _isInstalled;
    [ThreadStatic] private static uint _pressed;

    /// <summary>Whether the button was pressed since the last call. Always true if Windows refuses the hook.</summary>
    public static bool TakePress(MouseButton button)
    {
        if (!_isInstalled) _isInstalled = SetHook(ReceivedMessages, &Receive, 0, GetCurrentThreadId()) != 0;
        var wasPressed = (_pressed & Bit(button)) != 0;
        _pressed &= ~Bit(button);
        return wasPressed || !_isInstalled;
    }

    private static uint Bit(MouseButton button) => 1u << (int)button;

    [UnmanagedCallersOnly]
    private static nint Receive(int code, nint isRemoved, Message* message)
    {
        if (code >= 0) _pressed |= message->Number switch
        {
            LeftDown => Bit(MouseButton.Left),
            RightDown => Bit(MouseButton.Right),
            MiddleDown => Bit(MouseButton.Middle),
            _ => 0,
        };
        return CallNextHook(0, code, isRemoved, message);
    }

    [LibraryImport("user32.dll", EntryPoint = "SetWindowsHookExW")]
    private static partial nint SetHook(int kind, delegate* unmanaged<int, nint, Message*, nint> hook, nint module, uint thread);

    [LibraryImport("user32.dll", EntryPoint = "CallNextHookEx")]
    private static partial nint CallNextHook(nint hook, int code, nint isRemoved, Message* message);

    [LibraryImport("kernel32.dll")]
    private static partial uint GetCurrentThreadId();

    /// <summary>The beginning of Windows' structure.</summary>
    private readonly record struct Message(nint Window, uint Number);
}
