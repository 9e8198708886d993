/*
 * Runs one play of a sound as a routine on the SoundManager: PlayClip picks a clip, waits for the
 * start delay, plays it and waits again, then ends it directly or through Fade. Stop and Brake cut
 * that short. These paths meet in End, which lets go of the audio source and, if it is still
 * alive, calls the callback given to Play.
 */
using Moxa.Engine;
using Moxa.Engine.Sound;
using Util;

namespace Game.Sound;

/// <summary>Plays a sound once, including the delay before it and the fading at its end.</summary>
public sealed class AudioClipContainerPlayer(AudioClipContainer parentContainer)
{
    private AudioSource? _currentAudioSource;
    private AudioClip? _currentAudioClip;
    private SoundManager.GeneralEventHandler? _currentEntityCallback;
    private Routine? _playing, _fading;
    private bool _inFade;

    /// <summary>Whether the sound has been played to its end, stopped or broken off.</summary>
    public bool IsOver { get; private set; }

    private AudioSource? Source => _currentAudioSource is { IsAlive: true } source ? source : null;

    public void Play(AudioSource audioSource, SoundManager.GeneralEventHandler clipEndCallback)
    {
        _playing?.Stop();
        _playing = SoundManager.Instance!.Start(PlayClip(audioSource, clipEndCallback));
    }

    public void Stop()
    {
        if (SoundManager.Instance is not { } sounds) return;
        _playing?.Stop();
        if (parentContainer.Fading == ClipFade.None) End();
        else _fading = sounds.Start(Fade(parentContainer.FadingDuration));
    }

    /// <summary>Stops the sound at once, without fading.</summary>
    public void Brake()
    {
        if (Source is not { IsPlaying: true } source) return;
        source.Volume = 0;
        _playing?.Stop();
        _fading?.Stop();
        End();
    }

    public bool IsPlaying() => Source is { IsPlaying: true };

    /// <summary>Seconds until the sound may be played again.</summary>
    public float GetDelay() => parentContainer.DelayBetweenPlaysInSeconds > 0
        ? parentContainer.DelayBetweenPlaysInSeconds
        : (_currentAudioClip?.Length ?? 0) * parentContainer.DelayBetweenPlaysInClipLength / 100;

    public AudioClip GetRandomClip()
    {
        var clips = parentContainer.Clips;
        var index = Luck.Dice.Next(clips.Count);
        // With three clips, a roll of 2 right after clip 2 gives (2 + 1) % 3 = 0, so the clip
        // isn't repeated.
        if (parentContainer.ClipRandomization == RandomType.Pseudo && clips.Count > 1 && index == parentContainer.GetLastPlayedIndex())
            index = (index + 1) % clips.Count;
        parentContainer.SetLastPlayedIndex(index);
        return _currentAudioClip = clips[index];
    }

    public string GetGuid() => parentContainer.GetGuid();

    private IEnumerator<Wait> PlayClip(AudioSource source, SoundManager.GeneralEventHandler ended)
    {
        var (sound, sounds) = (parentContainer, SoundManager.Instance!);
        // The clip must be chosen before the sound joins the delay queue, because GetDelay may
        // take a percentage of this clip's length.
        var clip = GetRandomClip();
        if (sound.HasDelayBetweenPlays) sounds.AddClipToDelayQueue(this);
        (_currentAudioSource, _currentEntityCallback, _inFade) = (source, ended, false);
        if (sound.StartDelay > 0) yield return Wait.Seconds(sound.StartDelay);

        (source.Clip, source.Loop) = (clip, sound.LoopClip);
        source.Play();
        // With a duration of 0 or less, nothing is scheduled here and the key is left to the
        // callback of SoundEntity.
        sounds.RemoveFromSingletons(sound, sound.SingletonDuration);
        // An endless loop leaves the routine here and plays on until Stop or Brake.
        if (sound.LoopClip && sound.LoopDuration <= 0) yield break;
        yield return Wait.Seconds(sound.LoopClip ? sound.LoopDuration
            : sound.Fading == ClipFade.InSeconds ? sound.StartFadingDelay : clip.Length);

        if (sound.Fading == ClipFade.None) End();
        else if (!sound.FadeOnlyOnStopCall) _fading = sounds.Start(Fade(sound.FadingDuration));
    }

    private IEnumerator<Wait> Fade(float duration)
    {
        if (_inFade || Source is not { } source) yield break;
        _inFade = true;
        // Each step starts from the current volume, so the sound fades faster than linearly.
        for (var elapsed = 0f; source.IsAlive && source.Volume > 0.01f;)
        {
            elapsed += source.World.Clock.Delta;
            // With a duration of 1 and frames of 0.1 seconds, a volume of 1 falls to 0.9, 0.72 and
            // 0.504. A duration of 0 silences the source in one step.
            source.Volume = float.Lerp(source.Volume, 0, duration > 0 ? Math.Clamp(elapsed / duration, 0, 1) : 1);
            yield return Wait.Frame;
        }
        End();
    }

    private void End()
    {
        // The fields are cleared before the callback runs, so a second End finds no source and
        // can't hand it back twice.
        var (source, ended) = (Source, _currentEntityCallback);
        (_currentAudioSource, _currentEntityCallback, _inFade, IsOver) = (null, null, false, true);
        if (source is not null) ended?.Invoke();
    }
}
