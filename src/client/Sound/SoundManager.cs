using System.Numerics;
using Game.GameCamera;
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Sound;
using Moxa.Engine.Ui;

namespace Game.Sound;

/// <summary>Plays the music, and each sound by the rules of its container.</summary>
public sealed class SoundManager : Component
{
    public const float DefaultSoundValue = 0.5f;
    public const string MasterVolumeKey = "MasterVolume";
    public const string MusicVolumeKey = "MusicVolume";

    /// <summary>The volume that means "off". It isn't 0, because its logarithm is taken.</summary>
    private const float Silence = 0.0001f;
    private const float ChangeTime = 1;
    /// <summary>A difference in volume that nobody hears.</summary>
    private const float Close = 0.05f;

    /// <summary>The ids of sounds that can't be played again yet, because their delay isn't over.</summary>
    private readonly List<string> _clipsQueue = [];
    private readonly HashSet<string> _singletonKeys = [];
    private Routine? _music;

    /// <summary>Called when a clip has ended.</summary>
    public delegate void GeneralEventHandler();

    public static SoundManager? Instance { get; private set; }

    [SceneField] public AudioClip? MainMusicTheme { get; set; }
    [SceneField] public AudioSource BgmAudioSource { get; private set; } = null!;
    [SceneField] public SceneObject UiSoundEntity { get; private set; } = null!;

    /// <param name="audioClipGroup">Null plays nothing.</param>
    public void PlayClipGroup(AudioClipGroup? audioClipGroup, Transform masterTransform)
    {
        if (audioClipGroup?.AudioClipContainers is not { } containers) return;
        for (var i = 0; i < containers.Count; i++)
        {
            var sound = containers[i];
            if (sound.IsPlayWithDelays() && _clipsQueue.Contains(sound.GetGuid())) continue;
            if (_singletonKeys.Contains(sound.SingletonKey) || sound.Clips.Count == 0) continue;
            sound.Play(masterTransform);
        }
    }

    /// <summary>Fades from the current music to another piece. Null stops the music immediately.</summary>
    public void PlayMusicOrAmbient(AudioClip? audioClip)
    {
        _music?.Stop();
        if (audioClip is not null) _music = Run(ChangeMusic(audioClip));
        else
        {
            BgmAudioSource.Stop();
            BgmAudioSource.Clip = null;
        }
    }

    public void StopMusicOrAmbient()
    {
        _music?.Stop();
        _music = Run(ChangeMusic(null));
    }

    public float GetMasterVolume() => World.Preferences.Get(MasterVolumeKey, DefaultSoundValue);
    public float GetMusicVolume() => World.Preferences.Get(MusicVolumeKey, DefaultSoundValue);
    public void SetMasterVolume(bool isOn) => SetVolume(MasterVolumeKey, isOn);
    public void SetMusicVolume(bool isOn) => SetVolume(MusicVolumeKey, isOn);

    public void LoadSettings()
    {
        Mix(MasterVolumeKey, GetMasterVolume());
        Mix(MusicVolumeKey, GetMusicVolume());
    }

    public SceneObject SpawnSoundEntity(SoundEntityType soundEntityType, Vector3 spawnPosition) =>
        GameManager.Instance.PoolManager.Get(UiSoundEntity);

    /// <summary>Keeps a sound from being played again before its delay is over.</summary>
    public void AddClipToDelayQueue(AudioClipContainerPlayer audioClipPlayer)
    {
        var id = audioClipPlayer.GetGuid();
        if (_clipsQueue.Contains(id)) return;
        _clipsQueue.Add(id);
        Run(After(audioClipPlayer.GetDelay(), () => _clipsQueue.Remove(id)));
    }

    public void AddToSingletons(AudioClipContainer audioClipContainer)
    {
        if (audioClipContainer.SingletonKey != "") _singletonKeys.Add(audioClipContainer.SingletonKey);
    }

    public void RemoveFromSingletons(AudioClipContainer audioClipContainer) => _singletonKeys.Remove(audioClipContainer.SingletonKey);

    /// <summary>Allows another sound with the same key after some seconds. Does nothing if the delay is 0 or less.</summary>
    public void RemoveFromSingletons(AudioClipContainer audioClipContainer, float delay)
    {
        if (delay > 0) Run(After(delay, () => RemoveFromSingletons(audioClipContainer)));
    }

    /// <summary>Runs a routine for a sound. The routine stops at the latest when the manager is destroyed.</summary>
    internal Routine Start(IEnumerator<Wait> steps) => Run(steps);

    protected override void OnCreated()
    {
        if (Instance is { IsAlive: true }) Object.Destroy();
        else Instance = this;
    }

    protected override void OnStarted()
    {
        PlayMusicOrAmbient(MainMusicTheme);
        LoadSettings();
        Listen(() => World.Canvases.ButtonPressed += PlayClick, () => World.Canvases.ButtonPressed -= PlayClick);
    }

    protected override void OnLateFrame(float seconds)
    {
        if (CameraManager.MainCamera is { IsAlive: true } camera) World.Sound.Ear = camera.Transform.Position;
    }

    protected override void OnDestroyed()
    {
        if (Instance == this) Instance = null;
    }

    private static IEnumerator<Wait> After(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    private IEnumerator<Wait> ChangeMusic(AudioClip? clip)
    {
        // The fade-in continues with the progress of the fade-out, so the new piece usually starts at nearly full volume.
        var (progress, start) = (0f, BgmAudioSource.Volume);
        // Don't restart music that can still be heard, such as the town's when the player skips the intro immediately.
        if (clip is null || clip != BgmAudioSource.Clip || BgmAudioSource.Volume <= Close)
        {
            while (BgmAudioSource.Volume > Close)
            {
                progress += World.Clock.Delta / ChangeTime;
                BgmAudioSource.Volume = float.Lerp(start, 0, Math.Min(progress, 1));
                yield return Wait.Frame;
            }
            BgmAudioSource.Volume = start = 0;
            if (clip is null) yield break;

            BgmAudioSource.Clip = clip;
            BgmAudioSource.Play();
        }
        while (MathF.Abs(BgmAudioSource.Volume - DefaultSoundValue) > Close)
        {
            progress += World.Clock.Delta / ChangeTime;
            BgmAudioSource.Volume = float.Lerp(start, DefaultSoundValue, Math.Min(progress, 1));
            yield return Wait.Frame;
        }
        BgmAudioSource.Volume = DefaultSoundValue;
    }

    /// <summary>Plays the default click sound, unless the button has a sound of its own.</summary>
    private void PlayClick(Button button)
    {
        if (button.PlayDefaultButtonClickSound && button.Object.Get<SoundPlayOnButtonClick>() is null)
            PlayClipGroup(SoundGeneralHolder.Instance?.DefaultOnButtonClick, button.Transform);
    }

    private void SetVolume(string key, bool isOn)
    {
        var volume = isOn ? DefaultSoundValue : Silence;
        Mix(key, volume);
        World.Preferences.Set(key, volume);
        World.Preferences.Save();
    }

    private void Mix(string key, float volume) => World.Sound.Mixer.Set(key, 20 * MathF.Log10(volume));
}
