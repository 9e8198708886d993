namespace Moxa.Desktop.Drawing;

/// <summary>Finds how finely a processor can draw the town and still show thirty frames a second.</summary>
internal sealed class PixelBudget
{
    private const int Least = 5, Most = 9;

    /// <summary>
    /// The median of this many frames counts, because a single frame in which something was loaded says nothing about the next ones.
    /// </summary>
    private const int Frames = 15;

    /// <summary>
    /// In seconds. If frames take longer, fewer pixels are drawn. A little over a thirtieth: with
    /// vertical sync, a frame often takes exactly that.
    /// </summary>
    private const float Longest = 0.035f;

    /// <summary>In seconds. If frames take less than this, there is time for more pixels.</summary>
    private const float Easy = 0.027f;

    /// <summary>
    /// In seconds. If frames take longer than this, the next frame has the fewest pixels: going down step by step would take too long.
    /// </summary>
    private const float FarTooLong = 2 * Longest;

    private readonly float[] _times = new float[Frames];
    private int _count;
    // Start with the most pixels: the first frames already tell whether the machine is too slow for them.
    private int _tenths = Most;
    private int _easy, _patience = 2;
    private bool _isTrying;

    /// <summary>The lowest <see cref="Sharpness"/>, for the slowest machines.</summary>
    public static float Coarsest => Least / 10f;

    /// <summary>The resolution of the picture, as a factor of the window's width and height.</summary>
    public float Sharpness => _tenths / 10f;

    /// <summary>Takes the time of a frame that showed the town into account.</summary>
    public void Add(float seconds)
    {
        _times[_count++] = seconds;
        if (_count < Frames) return;
        _count = 0;
        Array.Sort(_times);
        Fit(_times[Frames / 2]);
    }

    private void Fit(float usual)
    {
        // After each failed attempt to draw more pixels, wait twice as long before the next one, so that the picture settles. An attempt
        // has failed as soon as frames take too long, even if they were fast enough for a while.
        if (usual > Longest && _isTrying) (_patience, _isTrying) = (_patience * 2, false);
        _easy = usual < Easy ? _easy + 1 : 0;
        if (usual > FarTooLong) _tenths = Least;
        else if (usual > Longest) _tenths = Math.Max(_tenths - 1, Least);
        else if (_easy >= _patience && _tenths < Most) (_tenths, _easy, _isTrying) = (_tenths + 1, 0, true);
    }
}
