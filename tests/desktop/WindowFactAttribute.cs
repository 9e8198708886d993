using System.Runtime.CompilerServices;
using Moxa.Desktop.Drawing;

namespace DesktopTests;

/// <summary>A test that opens a window. It is skipped on a machine without a screen; <c>./test</c> brings a virtual one.</summary>
public sealed class WindowFactAttribute : FactAttribute
{
    public WindowFactAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line) =>
        (Skip, SkipType, SkipUnless) = (Screen.Missing, typeof(Screen), nameof(Screen.IsThere));
}

/// <summary>A theory that opens a window, like <see cref="WindowFactAttribute"/>.</summary>
public sealed class WindowTheoryAttribute : TheoryAttribute
{
    public WindowTheoryAttribute([CallerFilePath] string? file = null, [CallerLineNumber] int line = -1) : base(file, line) =>
        (Skip, SkipType, SkipUnless) = (Screen.Missing, typeof(Screen), nameof(Screen.IsThere));
}

public static class Screen
{
    internal const string Missing = "There is no screen.";

    public static bool IsThere => GraphicsCard.HasScreen;
}
