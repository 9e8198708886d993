/*
 * Checks when sounds start, overlap, fade and stop in a whole running town. The test class itself
 * is the sound output: the town's engine calls IVoices.Start for each clip that begins, and the
 * name goes into _heard, which most tests compare with what they expect. Time passes only through
 * the town's Run and Until, so pauses are exact and cost little real time. Tests that care about
 * volume or the current clip look at SoundManager's music source or at the town's playing sources
 * instead.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Sound;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.UI.ScenarioPopups;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Moxa.Content.Pictures;
using Moxa.Engine.Sound;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace ClientTests;

public sealed class SoundTests : IVoices, IDisposable
{
    /// <summary>
    /// The lengths are in seconds, and the pauses in the tests are chosen around them.
    /// </summary>
    private static readonly AudioClip _short = new("short", "", 1), _long = new("long", "", 2);

    private readonly TestTown _town = new();
    private readonly List<string> _heard = [];

    public SoundTests()
    {
        // The town's own opening sounds and music start in these three seconds, before this class
        // listens, so _heard begins empty.
        _town.Run(3);
        _town.World.Sound.Voices = this;
    }

    private static SoundManager Sounds => SoundManager.Instance!;

    int IVoices.Start(AudioClip clip, bool loop, float volume, float pitch)
    {
        _heard.Add(clip.Name);
        // The length of the list serves as the voice's number: 1 for the first clip, 2 for the
        // second. It starts again at 1 when a test clears the list.
        return _heard.Count;
    }

    void IVoices.Change(int voice, float volume, float pitch) { }
    void IVoices.Stop(int voice) { }

    public void Dispose() => _town.Dispose();

    [Fact]
    public void A_sound_source_returns_to_its_pool_when_the_clip_has_ended()
    {
        for (var i = 0; i < 3; i++)
        {
            Play(new() { Clips = [_short] });
            // 1.1 seconds outlast the clip of one second, so each round finds the previous source
            // free, and one SoundEntity serves all three.
            _town.Run(1.1);
        }
        Assert.Equal(3, _heard.Count);
        Assert.Single(_town.World.Find("Pooled objects")!.AllInChildren<SoundEntity>(inactive: true));
    }

    [Fact]
    public void Coins_that_are_picked_up_are_heard()
    {
        _town.Area.Area.AreaRewards[0].Items.Add(_town.Area.CurrentCoins.Select(5));
        // Read before the click, because picking up the coins removes the reward from the list.
        Vector3 gift = _town.Area.Area.AreaRewards[0].Position;
        _town.Click(gift + Vector3.UnitY / 2);
        _town.Run(0.1);
        Assert.Empty(_town.Area.Area.AreaRewards);
        Assert.Contains(_heard, clip => clip.Contains("FlyingResourceCoin", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(1, 1)]                      // the first sound is still playing
    [InlineData(2, 2)]
    public void A_sound_with_a_key_is_heard_once_at_a_time(double pause, int times)
    {
        var sound = new AudioClipContainer { Clips = [_long], SingletonKey = "hammer" };
        Play(sound);
        // The extra tenth carries the longer pause past the clip's end: 2.1 seconds against 2,
        // while 1.1 seconds fall in the middle of it.
        _town.Run(pause + 0.1);
        Play(sound);
        Assert.Equal(times, _heard.Count);
    }

    [Theory]
    [InlineData(50, 0, 0.9, 1)]             // the delay is half of the clip's two seconds
    [InlineData(50, 0, 1.1, 2)]
    [InlineData(50, 3, 1.1, 1)]             // a delay in seconds overrides the one in per cent
    [InlineData(50, 3, 3.1, 2)]
    public void A_sound_waits_before_it_is_played_again(int percent, float seconds, double pause, int times)
    {
        // Without a SingletonKey only the delay blocks a repeat. At 1.1 seconds the first play has
        // 0.9 seconds left, and the second may still overlap it.
        var sound =
            new AudioClipContainer { Clips = [_long], DelayBetweenPlaysInClipLength = percent, DelayBetweenPlaysInSeconds = seconds };
        Play(sound);
        _town.Run(pause);
        Play(sound);
        Assert.Equal(times, _heard.Count);
    }

    [Fact]
    public void A_sound_never_plays_the_same_clip_twice_in_a_row()
    {
        var sound = new AudioClipContainer { Clips = [_short, _long] };
        for (var i = 0; i < 8; i++) Play(sound);
        // With two clips and no repeats the plays must alternate, so eight of them give four of
        // each, whichever comes first.
        Assert.Equal(4, _heard.Count(h => h == "short"));
        Assert.All(_heard.Zip(_heard.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void A_sound_fades_when_it_is_stopped_and_breaks_off_for_the_next()
    {
        var purr = new AudioClipContainer { Clips = [_short], LoopClip = true, Fading = ClipFade.InSeconds, FadeOnlyOnStopCall = true, FadingDuration = 0.4f };
        Play(purr);
        _town.Run(30);
        Assert.True(purr.IsPlaying());
        // The fade takes 0.4 seconds: after 0.1 the sound still counts as playing, and after 0.5
        // it is over. Before this call the loop plays on, far beyond the clip's one second.
        purr.StopAll();
        _town.Run(0.1);
        Assert.True(purr.IsPlaying());
        _town.Run(0.4);
        Assert.False(purr.IsPlaying());

        var shout = new AudioClipContainer { Clips = [_long], BreakCurrentlyPlayingSound = true };
        Play(shout);
        Play(shout);
        // The town's music and ambience may play too; the check is that _long is among the playing
        // clips exactly once.
        Assert.Single(_town.Playing(), _long);
    }

    [Fact]
    public void Volumes_are_remembered()
    {
        var mixer = _town.World.Sound.Mixer;
        Assert.Equal(0.25f, mixer.Factor(SoundManager.MusicVolumeKey), 0.001f);
        Sounds.SetMusicVolume(false);
        _town.Restart();
        // Switched off, the volume is stored as 0.0001 and not as 0, and the mixer's factor then
        // lies within the tolerance around 0. The restart has made a new World, so the mixer must
        // be fetched again; the local variable belongs to the old one.
        Assert.Equal(0.0001f, Sounds.GetMusicVolume());
        Assert.Equal(0, _town.World.Sound.Mixer.Factor(SoundManager.MusicVolumeKey), 0.001f);
        Assert.Equal(0.5f, _town.World.Sound.Mixer.Factor(""), 0.001f);
    }

    [Fact]
    public void The_town_has_an_ambient_sound() => Assert.Contains(_town.Playing(), clip => clip?.Name == "sounds/AmbienceDay");

    [Fact]
    public void Music_fades_out_and_in()
    {
        var music = Sounds.BgmAudioSource;
        Assert.Equal(("sounds/MainMusicTheme", 0.5f, true), (music.Clip!.Name, music.Volume, music.IsPlaying));
        Sounds.PlayMusicOrAmbient(_long);
        _town.Run(0.5);
        // The old clip is fading out, from 0.5 to about half of that. A second later the same
        // source has the new clip at full volume.
        Assert.InRange(music.Volume, 0.2f, 0.3f);
        _town.Run(1);
        Assert.Equal((_long, 0.5f), (music.Clip, music.Volume));
        Sounds.StopMusicOrAmbient();
        _town.Run(1);
        // Stopping only turns the source down to 0; it goes on playing.
        Assert.Equal((0, true), (music.Volume, music.IsPlaying));
    }

    [Fact]
    public void The_intro_has_music_of_its_own_that_waits_with_it_in_a_minimised_window()
    {
        MovieIntroPopup.TryOpenVoid();
        _town.Run(2);
        Assert.Equal(("sounds/IntroMusicTheme", 0.5f), (Sounds.BgmAudioSource.Clip!.Name, Sounds.BgmAudioSource.Volume));
        _town.World.Pause(true);
        _town.Run(60);
        _town.World.Pause(false);
        // Only the time outside the pause counts: 2 + 17 = 19 seconds leave the intro open, and 3
        // more close it. Had the 60 paused seconds counted, it would be gone by now.
        _town.Run(17);
        Assert.NotNull(_town.Shown<MovieIntroPopup>());
        _town.Run(3);
        Assert.Null(_town.Shown<MovieIntroPopup>());
        Assert.Equal(["sounds/IntroMusicTheme", "sounds/MainMusicTheme"], _heard.Where(IsMusic));
    }

    [Fact]
    public void The_towns_music_goes_on_for_who_skips_the_intro_at_once()
    {
        MovieIntroPopup.TryOpenVoid();
        _town.Run(0.5);
        // The town's theme is still fading out here, so its clip hasn't been replaced yet. Closing
        // the intro now turns the volume up again without starting a new voice, which is why no
        // music is heard below.
        Assert.InRange(Sounds.BgmAudioSource.Volume, 0.1f, 0.4f);
        _town.Shown<MovieIntroPopup>()!.SimpleClose();
        _town.Run(2);
        Assert.Equal(("sounds/MainMusicTheme", 0.5f), (Sounds.BgmAudioSource.Clip!.Name, Sounds.BgmAudioSource.Volume));
        Assert.DoesNotContain(_heard, IsMusic);
    }

    [Theory]
    [InlineData("PaperMoon", "FlyingResourceMoon")]
    [InlineData("Applause", "FlyingResourceApplause")]
    [InlineData("Glints", "FlyingResourcePremium")]
    public void What_flies_to_its_counter_is_heard(string name, string sound)
    {
        var item = _town.Area.Config.Items.Single(item => item.Name == name);
        var darkness = _town.Area.ExpansionManager.Current!.GetDarknessObject()!;
        // The item that unlocks the current expansion flies to the darkness there, and the others
        // fly to the HUD. Both ways must give exactly one sound.
        if (item == darkness.Expansion.Data.UnlockItem) darkness.AddTargetItems(1, _town.View.Transform);
        else HudPanel.AddFlyingItems(new ItemArray(new ItemAmount(item, 1)), sender: null);
        _town.Run(0.1);
        Assert.Equal([$"sounds/{sound}"], _heard);
    }

    [Theory]
    [InlineData(nameof(BuyPremiumPopup))]
    [InlineData(nameof(BuyTokenPopup))]
    [InlineData(nameof(CollectResourcesPopup))]
    [InlineData(nameof(FlyingTextPopup))]
    [InlineData(nameof(NotEnoughResourcesPopup))]
    [InlineData(nameof(ThEnergyPopup))]
    public void What_says_no_sounds_like_it(string popup)
    {
        var sample = PopupSample.Find(popup)!;
        sample.Open();
        _town.Until(() => sample.FindShown() is { IsOpened: true });
        // The refusal takes the place of the usual opening sound, so it must be the only entry.
        Assert.Equal(["sounds/Refuse"], _heard);
    }

    [Fact]
    public void Every_named_sound_can_be_heard()
    {
        // The properties are found by reflection, so a sound that is added to the holder later is
        // tested as well.
        foreach (var sound in typeof(SoundGeneralHolder).GetProperties().Where(p => p.PropertyType == typeof(AudioClipGroup)))
        {
            _heard.Clear();
            Sounds.PlayClipGroup((AudioClipGroup)sound.GetValue(SoundGeneralHolder.Instance)!, _town.Game.Transform);
            Assert.True(_heard.Count == 1, $"{sound.Name} is silent.");
        }
    }

    [Fact]
    public void Tiles_that_open_in_one_moment_are_heard_once()
    {
        // No frame passes between the six calls, so five of them must be dropped.
        for (var i = 0; i < 6; i++) Sounds.PlayClipGroup(SoundGeneralHolder.Instance!.TreasureHuntingOpenTile, _town.Game.Transform);
        Assert.Single(_heard);
    }

    [Fact]
    public void A_purr_ends_by_itself()
    {
        var purr = SoundGeneralHolder.Instance!.CatPurr;
        Sounds.PlayClipGroup(purr, _town.Game.Transform);
        Assert.True(purr.IsPlaying(0));
        _town.Run(4);
        Assert.False(purr.IsPlaying(0));
    }

    [Fact]
    public void A_popup_is_heard_when_it_comes_and_goes()
    {
        var note = _town.World.Create<RectTransform>("Note")
            .Add(new Note { OnCloseClipGroup = AudioClipGroup.Find("Refuse", _town.World) });
        // Note sets a sound for closing only, so opening falls back to the default.
        note.Open();
        note.SimpleClose();
        Assert.Equal(["sounds/DefaultOpenPopup", "sounds/Refuse"], _heard);
    }

    [Fact]
    public void A_button_clicks_unless_it_has_a_sound_of_its_own()
    {
        var button = _town.World.Create<RectTransform>("Bell").Add<Button>();
        button.Click();
        button.Object.Add(new SoundPlayOnButtonClick { OnClickClipGroup = AudioClipGroup.Find("Refuse", _town.World) });
        // Gives the added component time to start before the next click. From then on its sound
        // replaces the default and isn't played on top of it.
        _town.Run(0.1);
        button.Click();
        // What follows an underscore in a clip's name is cut off before comparing.
        Assert.Equal(["sounds/DefaultOnButtonClick", "sounds/Refuse"], _heard.Select(name => name.Split('_')[0]));
    }

    private sealed class Note : Popup;

    private static bool IsMusic(string clip) => clip.EndsWith("MusicTheme", StringComparison.Ordinal);

    /// <summary>
    /// Wraps the sound in a new group on each call. Delays and the last clip played must therefore
    /// be remembered outside the group, and a test has to pass the same container again to see
    /// their effect.
    /// </summary>
    private void Play(AudioClipContainer sound) => Sounds.PlayClipGroup(new([sound]), _town.Game.Transform);
}
