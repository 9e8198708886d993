/*
 * Lends the audio source on its object to an AudioClipContainerPlayer for one sound. PlaySound
 * applies the container's settings and starts the player; when the player ends the sound,
 * ClipEndPlay_Callback puts the object back into the pool. Disabling the object resets what one
 * sound could leave behind for the next, such as pitch and clip.
 */
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Sound;

namespace Game.Sound;

public enum SoundEntityType { Ui }

/// <summary>A pooled sound source: it plays one sound and returns to the pool.</summary>
public sealed class SoundEntity : Component
{
    private AudioSource _entityAudioSource = null!;
    private AudioClipContainer? _curretClipContainer;
    private float _initialAudioDistance;

    public void PlaySound(AudioClipContainer audioClipGroup, AudioClipContainerPlayer audioClipContainerPlayer)
    {
        Object.SetActive(true);
        if (audioClipGroup.ParentOnMaster) Transform.SetParent(audioClipGroup.GetMasterTransform());
        _curretClipContainer = audioClipGroup;
        audioClipGroup.SetSettings(_entityAudioSource);
        audioClipContainerPlayer.Play(_entityAudioSource, ClipEndPlay_Callback);
    }

    protected override void OnCreated()
    {
        _entityAudioSource = Object.Get<AudioSource>()!;
        _initialAudioDistance = _entityAudioSource.MaxDistance;
    }

    protected override void OnDisabled() =>
        (_entityAudioSource.MaxDistance, _entityAudioSource.Pitch, _entityAudioSource.Loop, _entityAudioSource.Clip) =
            (_initialAudioDistance, 1, false, null);

    private void ClipEndPlay_Callback()
    {
        GameManager.Instance.PoolManager.Put(Object);
        // SingletonDuration may have released the key already; removing it again does nothing.
        SoundManager.Instance?.RemoveFromSingletons(_curretClipContainer!);
    }
}
