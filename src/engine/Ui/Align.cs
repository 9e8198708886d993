namespace Moxa.Engine.Ui;

public enum HorizontalAlign { Left, Center, Right }
public enum VerticalAlign { Top, Middle, Bottom }

internal static class Align
{
    /// <summary>The part of the unused space that goes to the left of the content, from 0 to 1.</summary>
    public static float Share(HorizontalAlign align) => (int)align / 2f;

    /// <summary>The part of the unused space that goes above the content, from 0 to 1.</summary>
    public static float Share(VerticalAlign align) => (int)align / 2f;
}
