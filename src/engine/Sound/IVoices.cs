namespace Moxa.Engine.Sound;

/// <summary>What plays sounds. Without one the game is silent, and everything else happens as if it weren't.</summary>
public interface IVoices
{
    /// <summary>Starts a clip and says by which number it is known from now on. Volume runs from 0 to 1.</summary>
    int Start(AudioClip clip, bool loop, float volume, float pitch);
    void Change(int voice, float volume, float pitch);
    void Stop(int voice);
}
