/*
 * Pauses and resumes the voices three times, and asks Raylib each time whether the sound device
 * has followed.
 */
using Moxa.Desktop;
using Raylib_cs;

namespace DesktopTests;

public class VoicesTests
{
    [Fact]
    public void The_sound_device_is_closed_while_the_game_is_paused()
    {
        using var voices = new DesktopVoices();
        Assert.SkipUnless(BecomesOpen(true), "There is no sound device.");
        for (var i = 0; i < 3; i++)
        {
            voices.IsPaused = true;
            Assert.True(BecomesOpen(false));
            voices.IsPaused = false;
            Assert.True(BecomesOpen(true));
        }
    }

    /// <summary>
    /// The device may follow a change late, so this asks repeatedly for up to ten seconds.
    /// </summary>
    private static bool BecomesOpen(bool open) => SpinWait.SpinUntil(() => Raylib.IsAudioDeviceReady() == open, TimeSpan.FromSeconds(10));
}
