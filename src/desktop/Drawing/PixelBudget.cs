namespace Moxa.Desktop.Drawing;

/// <summary>Finds how finely a processor can draw the town and still show thirty frames a second.</summary>
internal sealed class PixelBudget
{
    private const int Least = 5, Most = 9;
    private const int Frames = 100;
    private const float Wanted = 0.027f;

    /// <summary>A little over a thirtieth: with vertical sync, a frame often takes exactly that.</summary>
    private const float Longest = 0.035f;

    /// <summary>A frame in which something was loaded says nothing about the next ones.</summary>
    private const float Hitch = 0.1f;

    private int _tenths = Least;
    private float _sum;
    private int _count;

    /// <summary>Pixels that are drawn for each pixel of the window, each way.</summary>
    public float Sharpness => _tenths / 10f;

    /// <summary>Takes the time of a frame into account.</summary>
    public void Add(float seconds)
    {
        if (seconds > Hitch) return;
        _sum += seconds;
        if (++_count < Frames) return;
        var mean = _sum / _count;
        (_sum, _count) = (0, 0);
        // No frame takes more than in proportion to its pixels.
        var finer = (_tenths + 1f) / _tenths;
        if (mean > Longest) _tenths = Math.Max(_tenths - 1, Least);
        else if (mean * finer * finer < Wanted) _tenths = Math.Min(_tenths + 1, Most);
    }
}
