namespace Moxa.Desktop;

/// <summary>
/// Makes up for the wheel's notches that are lost in slow frames, because the library keeps only the last one of each frame. A wheel that
/// has turned in two frames in a row is assumed to spin steadily.
/// </summary>
internal struct WheelSpin
{
    private const float NotchesPerSecond = 15, MostInOneFrame = 3;

    private float _last;

    public float Notches { get; private set; }

    /// <param name="reported">The notches that the library reports for the last frame.</param>
    /// <param name="seconds">How long that frame took.</param>
    public void Advance(float reported, float seconds)
    {
        var spins = reported * _last > 0;
        Notches = spins ? reported * Math.Clamp(seconds * NotchesPerSecond, 1, MostInOneFrame) : reported;
        _last = reported;
    }
}
