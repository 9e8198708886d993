namespace Moxa.Engine.Ui;

public enum HorizontalAlign { Left, Center, Right }
public enum VerticalAlign { Top, Middle, Bottom }

internal static class Align
{
    /// <summary>The part of the spare room that lies to the left.</summary>
    public static float Share(HorizontalAlign align) => (int)align / 2f;

    /// <summary>The part of the spare room that lies above.</summary>
    public static float Share(VerticalAlign align) => (int)align / 2f;
}
