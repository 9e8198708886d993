using Moxa.Engine;
using Moxa.Engine.Sound;

namespace Game.Sound;

public enum RandomType
{
    Pure,
    /// <summary>Never the same clip twice in a row.</summary>
    Pseudo,
}

public enum ClipFade { None, InSeconds }

/// <summary>How a sound is played: from which clips, how loud, how often, and how it ends.</summary>
public sealed class AudioClipContainer
{
    private readonly List<AudioClipContainerPlayer> _activePlayers = [];
    private AudioClipContainerPlayer? _lastPlayer;
    private Guid _controledSoundsGuid;
    private SoundEntityType _soundEntityType;
    private Transform? _masterTransform;
    private int _lastPlayedIndex = -1;

    public string Header { get; init; } = "";
    /// <summary>Whether the sound moves with the object that plays it.</summary>
    public bool ParentOnMaster { get; init; }
    public RandomType ClipRandomization { get; init; } = RandomType.Pseudo;
    public SoundEntityType EntityChannel { get; init; }

    /// <summary>Only one sound with this key is heard at a time.</summary>
    public string SingletonKey { get; init; } = "";
    /// <summary>
    /// Seconds after which another sound with the same key may start, even if this one still plays. If 0 or less, this one must end first.
    /// </summary>
    public float SingletonDuration { get; init; }

    public IReadOnlyList<AudioClip> Clips { get; set; } = [];
    public float StartDelay { get; init; }

    /// <summary>The least time from one play to the next, counted from their starts, in percent of the clip's length.</summary>
    public int DelayBetweenPlaysInClipLength { get; init; }
    /// <summary>
    /// The least time from one play to the next, in seconds. If set, <see cref="DelayBetweenPlaysInClipLength"/> is ignored.
    /// </summary>
    public float DelayBetweenPlaysInSeconds { get; init; }

    public float Volume { get; init; } = 0.5f;
    public bool LoopClip { get; init; }
    /// <summary>For how many seconds the clip is repeated. If 0 or less, it is repeated until the sound is stopped.</summary>
    public float LoopDuration { get; init; }

    /// <summary>Whether playing the sound again stops the one that is still playing.</summary>
    public bool BreakCurrentlyPlayingSound { get; init; }

    public ClipFade Fading { get; init; }
    public bool FadeOnlyOnStopCall { get; init; }
    public float FadingDuration { get; init; }
    public float StartFadingDelay { get; init; }
    public bool OverrideMaxAudioDistance { get; init; }
    public float OverridedMaxAudioDistance { get; init; }

    public bool HasDelayBetweenPlays => DelayBetweenPlaysInClipLength > 0 || DelayBetweenPlaysInSeconds > 0;

    public void Play(Transform masterTransform)
    {
        var sounds = SoundManager.Instance!;
        if (BreakCurrentlyPlayingSound)
        {
            foreach (var player in _activePlayers) player.Brake();
            _activePlayers.Clear();
        }
        _activePlayers.RemoveAll(static p => p.IsOver);
        sounds.AddToSingletons(this);
        SetMaster(masterTransform);
        var entity = sounds.SpawnSoundEntity(_soundEntityType, masterTransform.Position).Get<SoundEntity>()!;
        _lastPlayer = new(this);
        _activePlayers.Add(_lastPlayer);
        entity.PlaySound(this, _lastPlayer);
    }

    public void StopAll()
    {
        foreach (var player in _activePlayers) player.Stop();
        _activePlayers.Clear();
    }

    public bool IsPlaying() => _lastPlayer is not null && _lastPlayer.IsPlaying();

    /// <summary>Whether the sound is skipped when it should play again during the delay after its last play.</summary>
    public bool IsPlayWithDelays() => HasDelayBetweenPlays || LoopClip && LoopDuration <= 0;

    public string GetGuid()
    {
        if (_controledSoundsGuid == Guid.Empty) _controledSoundsGuid = Guid.NewGuid();
        return _controledSoundsGuid.ToString();
    }

    public void SetSettings(AudioSource audioSource)
    {
        audioSource.Volume = Volume;
        if (OverrideMaxAudioDistance) audioSource.MaxDistance = OverridedMaxAudioDistance;
    }

    public void SetMaster(Transform masterTransform) => (_masterTransform, _soundEntityType) = (masterTransform, EntityChannel);
    public SoundEntityType GetSoundEntityType() => _soundEntityType;
    public Transform? GetMasterTransform() => _masterTransform;
    public int GetLastPlayedIndex() => _lastPlayedIndex;
    public void SetLastPlayedIndex(int lastPlayedIndex) => _lastPlayedIndex = lastPlayedIndex;
}
