namespace Moxa.Engine.Sound;

/// <summary>Plays sounds. A world without voices is silent, and works as usual.</summary>
public interface IVoices
{
    /// <summary>Starts a clip, and returns its number for the other methods. Volume runs from 0 to 1.</summary>
    int Start(AudioClip clip, bool loop, float volume, float pitch);
    void Change(int voice, float volume, float pitch);
    void Stop(int voice);
}
