/*
 * Checks how long a clip plays, how loud it is, and how its length is read from a file. The test
 * itself stands in for the sound device where it's set as Voices, and writes each call into the
 * journal. Without a device the source keeps time by frames alone.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Sound;

namespace EngineTests;

public sealed class SoundTests : WorldTest, IVoices
{
    private readonly AudioClip _meow = new("CatMeow", "", Length: 0.1f);
    private int _voices;

    int IVoices.Start(AudioClip clip, bool loop, float volume, float pitch)
    {
        // Two decimals hide the rounding of decibels, so -6.0206 dB is written as 0.5.
        Journal.Add($"start:{volume:0.##}:{pitch}");
        return ++_voices;
    }

    void IVoices.Change(int voice, float volume, float pitch) => Journal.Add($"change{voice}:{volume:0.##}:{pitch}");
    void IVoices.Stop(int voice) => Journal.Add($"stop{voice}");

    private AudioSource Source() => World.Create("cat").Add(new AudioSource { Clip = _meow });

    /// <summary>
    /// The clip lasts 0.1 s, which is 5 frames of 0.02 s. At pitch 2 it lasts 0.05 s, 2.5 frames,
    /// and so ends in the third. A loop has no end and is watched for 100 frames.
    /// </summary>
    [Theory, InlineData(1, false, 5), InlineData(2, false, 3), InlineData(1, true, int.MaxValue)]
    public void A_clip_ends_after_its_length_without_anything_to_play_it_on(float pitch, bool loop, int frames)
    {
        var source = Source();
        (source.Pitch, source.Loop) = (pitch, loop);
        source.Play();
        for (var frame = 1; frame < Math.Min(frames, 100); frame++)
        {
            Frame();
            Assert.True(source.IsPlaying);
        }
        Frame();
        Assert.Equal(loop, source.IsPlaying);
    }

    [Fact]
    public void The_loudness_depends_on_volume_mixer_and_distance()
    {
        World.Sound.Voices = this;
        World.Sound.Mixer.Set("MusicVolume", -6.0206f);
        var source = Source();
        (source.Loop, source.Channel) = (true, "MusicVolume");
        source.Play();
        // Three frames, but a single entry: the voice is only called when something has changed.
        Frame(3);
        source.Volume = 0.5f;
        Frame(3);
        source.MaxDistance = 10;
        // At 8 of at most 10 units a fifth of the loudness is left: 0.25 becomes 0.05.
        source.Transform.Position = new Vector3(8, 0, 0);
        Frame();
        World.Sound.Mixer.Set(Mixer.Master, -80);
        Frame();
        // Stops the voice at once, without a frame.
        source.Object.SetActive(false);
        Assert.False(source.IsPlaying);
        Assert.Equal("start:0.5:1 change1:0.25:1 change1:0.05:1 change1:0:1 stop1", Read());
    }

    [Fact]
    public void The_length_of_a_clip_is_read_from_its_file()
    {
        // An Ogg file: the first page with the sample rate 48000, some sound, and the last page, which ends at sample 72000.
        byte[] file =
        [
            .. "OggS"u8, 0, 2, .. new byte[20], 1, 30, 1, .. "vorbis"u8,
            .. new byte[4], 1, .. BitConverter.GetBytes(48000), .. new byte[14],
            .. new byte[100_000],
            .. "OggS"u8, 0, 4, .. BitConverter.GetBytes(72000L), .. new byte[20],
        ];
        var path = Path.GetTempFileName();
        File.WriteAllBytes(path, file);
        Assert.Equal(1.5f, AudioClip.Read("x", path).Length);
        File.WriteAllText(path, "no sound at all");
        Assert.Throws<InvalidDataException>(() => AudioClip.Read("x", path));
        File.Delete(path);
    }
}
