namespace Moxa.Engine;

/// <summary>The time of the game's frames. Nothing in the game asks another clock, so a test can turn this one by hand.</summary>
public sealed class Clock
{
    // The camera and the frame-rate monitor divide by the frame's duration.
    private const float Shortest = 0.0001f;
    // After a hiccup the game goes on where it was instead of leaping.
    private const float Longest = 1 / 3f;

    /// <summary>Seconds of game time in this frame; never 0, and never more than a third of a second.</summary>
    public float Delta { get; private set; } = Shortest;
    /// <summary>Seconds this frame really took; never 0.</summary>
    public float UnscaledDelta { get; private set; } = Shortest;
    /// <summary>Seconds of game time since the start.</summary>
    public double Time { get; private set; }
    /// <summary>Seconds since the start.</summary>
    public double RealTime { get; private set; }
    public long Frame { get; private set; }

    internal void Advance(float seconds)
    {
        UnscaledDelta = Math.Max(seconds, Shortest);
        Delta = Math.Min(UnscaledDelta, Longest);
        RealTime += UnscaledDelta;
        Time += Delta;
        Frame++;
    }
}
