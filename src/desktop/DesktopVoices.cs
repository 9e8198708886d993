using Moxa.Engine.Sound;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>Plays sounds on the machine's loudspeakers. What is short stays in memory; music is read while it plays.</summary>
internal sealed class DesktopVoices : IVoices, IDisposable
{
    private const float LongestInMemory = 8;
    // All sounds leave the game at half volume or less, and without this the music is hardly heard. The master volume can't do it:
    // it stops at 1.
    private const float Gain = 2.5f;
    // A third of a second: the feeder may be kept waiting on a busy machine.
    private const int StreamSamples = 16384;

    private const int FadeSteps = 10;

    private static readonly TimeSpan _feedingInterval = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan _fadeStep = TimeSpan.FromMilliseconds(8);

    private readonly Dictionary<AudioClip, Sound> _sounds = [];
    private readonly Dictionary<int, Voice> _voices = [];
    private readonly List<int> _silent = [];
    private readonly Lock _lock = new();
    private readonly Thread _feeder;
    private volatile bool _isDisposed;
    private int _lastVoice;

    // Music has a thread of its own: a frame that builds the town takes longer than any buffer lasts.
    private DesktopVoices()
    {
        _feeder = new(Feed) { Name = "Music", IsBackground = true };
        _feeder.Start();
    }

    /// <summary>Pauses all voices, including those that start meanwhile.</summary>
    public bool IsPaused
    {
        get;
        set
        {
            using var held = _lock.EnterScope();
            if (value == field) return;
            field = value;
            if (value) Fade(1, 0);
            foreach (var voice in _voices.Values) voice.Pause(value);
            if (!value) Fade(0, 1);
        }
    }

    /// <summary>Null when the machine has nothing to play on: the game goes on in silence.</summary>
    public static DesktopVoices? Open()
    {
        // Without a sound device, the system's library prints many errors as soon as it is asked.
        var sounds = Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/run", "pulse");
        if (OperatingSystem.IsLinux() && !Directory.Exists("/dev/snd") && !Directory.Exists(sounds)) return null;
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady()) return null;
        Raylib.SetAudioStreamBufferSizeDefault(StreamSamples);
        return new();
    }

    public int Start(AudioClip clip, bool loop, float volume, float pitch)
    {
        Voice voice = clip.Length > LongestInMemory || loop ? new Stream(clip, loop) : new Shot(SoundOf(clip));
        using var held = _lock.EnterScope();
        voice.Change(volume * Gain, pitch);
        voice.Play();
        if (IsPaused) voice.Pause(true);
        _voices[++_lastVoice] = voice;
        return _lastVoice;
    }

    public void Change(int voice, float volume, float pitch)
    {
        using var held = _lock.EnterScope();
        if (_voices.TryGetValue(voice, out var known)) known.Change(volume * Gain, pitch);
    }

    public void Stop(int voice)
    {
        using var held = _lock.EnterScope();
        if (_voices.Remove(voice, out var known)) known.Dispose();
    }

    public void Dispose()
    {
        IsPaused = true;
        _isDisposed = true;
        _feeder.Join();
        foreach (var voice in _voices.Values) voice.Dispose();
        foreach (var sound in _sounds.Values) Raylib.UnloadSound(sound);
        Raylib.CloseAudioDevice();
    }

    /// <summary>A sound that breaks off in the middle of a wave clicks.</summary>
    private static void Fade(float from, float to)
    {
        for (var step = 1; step <= FadeSteps; step++)
        {
            Raylib.SetMasterVolume(float.Lerp(from, to, step / (float)FadeSteps));
            Thread.Sleep(_fadeStep);
        }
    }

    private void Feed()
    {
        for (; !_isDisposed; Thread.Sleep(_feedingInterval)) Advance();
    }

    /// <summary>Feeds the music and removes what has ended.</summary>
    private void Advance()
    {
        using var held = _lock.EnterScope();
        if (IsPaused) return;
        foreach (var (number, voice) in _voices) if (!voice.Advance()) _silent.Add(number);
        foreach (var number in _silent) Stop(number);
        _silent.Clear();
    }

    private Sound SoundOf(AudioClip clip)
    {
        if (!_sounds.TryGetValue(clip, out var sound)) _sounds[clip] = sound = Raylib.LoadSound(clip.Path);
        return sound;
    }

    private abstract class Voice : IDisposable
    {
        public abstract void Play();
        public abstract void Pause(bool paused);
        public abstract void Change(float volume, float pitch);
        /// <summary>False when it has ended.</summary>
        public abstract bool Advance();
        public abstract void Dispose();
    }

    /// <summary>One playing of a sound; it shares the samples with all others.</summary>
    private sealed class Shot(Sound sound) : Voice
    {
        private readonly Sound _sound = Raylib.LoadSoundAlias(sound);

        public override void Play() => Raylib.PlaySound(_sound);

        public override void Pause(bool paused)
        {
            if (paused) Raylib.PauseSound(_sound);
            else Raylib.ResumeSound(_sound);
        }

        public override void Change(float volume, float pitch)
        {
            Raylib.SetSoundVolume(_sound, volume);
            Raylib.SetSoundPitch(_sound, pitch);
        }

        public override bool Advance() => Raylib.IsSoundPlaying(_sound);
        public override void Dispose() => Raylib.UnloadSoundAlias(_sound);
    }

    private sealed class Stream : Voice
    {
        private readonly Music _music;

        public Stream(AudioClip clip, bool loop) => _music = Raylib.LoadMusicStream(clip.Path) with { Looping = loop };

        public override void Play() => Raylib.PlayMusicStream(_music);

        public override void Pause(bool paused)
        {
            if (paused) Raylib.PauseMusicStream(_music);
            else Raylib.ResumeMusicStream(_music);
        }

        public override void Change(float volume, float pitch)
        {
            Raylib.SetMusicVolume(_music, volume);
            Raylib.SetMusicPitch(_music, pitch);
        }

        public override bool Advance()
        {
            Raylib.UpdateMusicStream(_music);
            return Raylib.IsMusicStreamPlaying(_music);
        }

        public override void Dispose() => Raylib.UnloadMusicStream(_music);
    }
}
