using Moxa.Engine.Sound;
using Raylib_cs;

namespace Moxa.Desktop;

/// <summary>
/// Plays sounds while the machine has a sound device. Short sounds are kept in memory; music is read from its file while it plays.
/// </summary>
internal sealed class DesktopVoices : IVoices, IDisposable
{
    private const float LongestInMemory = 8;
    // All sounds leave the game at half volume or less, and without this gain the music is hardly heard.
    // Raylib's master volume can't amplify: it stops at 1.
    private const float Gain = 2.5f;

    private const int FadeSteps = 10;
    /// <summary>The device is checked after this many feeding intervals, which is every two seconds.</summary>
    private const int CheckInterval = 40;

    private static readonly TimeSpan _feedingInterval = TimeSpan.FromMilliseconds(50);
    private static readonly TimeSpan _fadeStep = TimeSpan.FromMilliseconds(8);
    private static readonly TimeSpan _firstRetry = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan _longestRetry = TimeSpan.FromMinutes(1);
    private static readonly TimeSpan _longestClosing = TimeSpan.FromSeconds(0.5);

    // Held by the thread that uses the device. The thread of a closed window may still wait for a sound service that hangs.
    private static readonly Lock _device = new();

    private readonly Dictionary<AudioClip, Sound> _sounds = [];
    /// <summary>
    /// The voices that play now, by their numbers. They are kept while there is no sound device, and start when there is one.
    /// </summary>
    private readonly Dictionary<int, Voice> _voices = [];
    private readonly List<int> _silent = [];
    private readonly Lock _lock = new();
    private readonly ManualResetEventSlim _end = new();
    /// <summary>Set unless the game is paused.</summary>
    private readonly ManualResetEventSlim _resumed = new(true);
    private readonly Thread _thread;
    private bool _isOpen;
    private int _lastVoice;

    // Sound runs on a thread of its own: a sound service that hangs must not stop the game, and a frame that builds the town takes longer
    // than any buffer of music lasts.
    public DesktopVoices()
    {
        _thread = new(Run) { Name = "Sound", IsBackground = true };
        _thread.Start();
    }

    /// <summary>
    /// Pauses all voices, including those that start meanwhile. The device is closed during a pause: an open one wakes the processor a
    /// hundred times a second, and can keep the machine from going to sleep.
    /// </summary>
    public bool IsPaused
    {
        get => !_resumed.IsSet;
        set
        {
            if (value) _resumed.Reset();
            else _resumed.Set();
        }
    }

    public int Start(AudioClip clip, bool loop, float volume, float pitch)
    {
        using var held = _lock.EnterScope();
        Voice voice = clip.Length > LongestInMemory || loop ? new Stream(clip, loop) : new Shot(this, clip);
        voice.Change(volume * Gain, pitch);
        if (_isOpen) voice.Play();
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
        _end.Set();
        _resumed.Set();
        // If the sound service hangs, the thread ends with the program.
        if (!_thread.Join(_longestClosing)) return;
        _end.Dispose();
        _resumed.Dispose();
    }

    private void Run()
    {
        using var only = _device.EnterScope();
        // Each failed attempt to open the device doubles the time until the next one, up to a minute: a machine may have none for hours.
        for (var retry = _firstRetry; !_end.IsSet; _resumed.Wait())
        {
            if (SoundDevice.TryOpen())
            {
                retry = _firstRetry;
                PlayAll();
                for (var i = 0; !IsPaused && !_end.Wait(_feedingInterval); i++)
                {
                    if (i % CheckInterval == 0 && !SoundDevice.IsPlaying()) break;
                    Advance();
                }
                UnloadAll();
                SoundDevice.Close();
            }
            else
            {
                _end.Wait(retry);
                retry *= retry < _longestRetry ? 2 : 1;
            }
        }
    }

    private void PlayAll()
    {
        Raylib.SetMasterVolume(0);
        using (_lock.EnterScope())
        {
            _isOpen = true;
            foreach (var voice in _voices.Values) voice.Play();
        }
        Advance();      // Music is silent until it is fed.
        Fade(0, 1);
    }

    private void UnloadAll()
    {
        Fade(1, 0);
        using var held = _lock.EnterScope();
        _isOpen = false;
        foreach (var voice in _voices.Values) voice.Dispose();
        foreach (var sound in _sounds.Values) Raylib.UnloadSound(sound);
        _sounds.Clear();
    }

    /// <summary>Fades all sounds out or in, because a sound that breaks off in the middle of a wave clicks.</summary>
    private static void Fade(float from, float to)
    {
        for (var step = 1; step <= FadeSteps; step++)
        {
            Raylib.SetMasterVolume(float.Lerp(from, to, step / (float)FadeSteps));
            Thread.Sleep(_fadeStep);
        }
    }

    /// <summary>Feeds the music and removes voices that have ended.</summary>
    private void Advance()
    {
        using var held = _lock.EnterScope();
        foreach (var (number, voice) in _voices) if (!voice.Advance()) _silent.Add(number);
        foreach (var number in _silent) Stop(number);
        _silent.Clear();
    }

    private Sound SoundOf(AudioClip clip)
    {
        if (!_sounds.TryGetValue(clip, out var sound)) _sounds[clip] = sound = Raylib.LoadSound(clip.Path);
        return sound;
    }

    /// <summary>Raylib ignores calls for sounds that aren't loaded, so a voice can be changed before it plays.</summary>
    private abstract class Voice : IDisposable
    {
        private float _volume, _pitch;

        public void Play()
        {
            Load();
            Apply(_volume, _pitch);
            Begin();
        }

        public void Change(float volume, float pitch)
        {
            (_volume, _pitch) = (volume, pitch);
            Apply(volume, pitch);
        }

        /// <summary>Feeds a stream. Returns false when the voice has ended.</summary>
        public abstract bool Advance();
        /// <summary>Unloads the voice. If it is played again, music continues where it was, and a short sound stays silent.</summary>
        public abstract void Dispose();
        protected abstract void Load();
        protected abstract void Begin();
        protected abstract void Apply(float volume, float pitch);
    }

    /// <summary>One playback of a short sound. All playbacks of a clip share its samples.</summary>
    private sealed class Shot(DesktopVoices all, AudioClip clip) : Voice
    {
        private Sound _sound;
        private bool _hasPlayed;

        public override bool Advance() => Raylib.IsSoundPlaying(_sound);

        public override void Dispose()
        {
            Raylib.UnloadSoundAlias(_sound);
            _sound = default;
        }

        protected override void Load()
        {
            // A sound that was cut off isn't heard again.
            if (!_hasPlayed) _sound = Raylib.LoadSoundAlias(all.SoundOf(clip));
            _hasPlayed = true;
        }

        protected override void Begin() => Raylib.PlaySound(_sound);

        protected override void Apply(float volume, float pitch)
        {
            Raylib.SetSoundVolume(_sound, volume);
            Raylib.SetSoundPitch(_sound, pitch);
        }
    }

    private sealed class Stream(AudioClip clip, bool loop) : Voice
    {
        private Music _music;
        private float _timePlayed;

        public override bool Advance()
        {
            Raylib.UpdateMusicStream(_music);
            return Raylib.IsMusicStreamPlaying(_music);
        }

        public override void Dispose()
        {
            _timePlayed = Raylib.GetMusicTimePlayed(_music);
            Raylib.UnloadMusicStream(_music);
            _music = default;
        }

        protected override void Load()
        {
            _music = Raylib.LoadMusicStream(clip.Path) with { Looping = loop };
            // Seeking in a file that couldn't be read would end the program.
            if (Raylib.IsMusicValid(_music)) Raylib.SeekMusicStream(_music, _timePlayed);
        }

        protected override void Begin() => Raylib.PlayMusicStream(_music);

        protected override void Apply(float volume, float pitch)
        {
            Raylib.SetMusicVolume(_music, volume);
            Raylib.SetMusicPitch(_music, pitch);
        }
    }
}
