/*
 * Checks the settings popup from the player's side: switches and language, the help tab's buttons,
 * and the line about the connection. Each town test reaches the popup through Open, which returns
 * once it is completely open. The theory skips the town and calls DescribeConnection directly, to
 * pin down its limits.
 */
using Game.App;
using Game.Integrations;
using Game.Localization;
using Game.Rendering;
using Game.Sound;
using Game.UI.Dialogs;
using Game.UI.Settings;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace ClientTests;

public sealed class SettingsTests
{
    [Fact]
    public void Language_and_switches_take_effect_at_once_and_stay_after_a_restart()
    {
        using var town = new TestTown();
        Open(town);
        // One click turns each switch off; after the restart all four toggles must still read
        // false.
        foreach (var name in (string[])["Music", "Sound", "Graphics", "Reminders"]) town.Click($"SettingsPopup/{name}");
        Assert.False(SetQualitySettings.IsHighQuality);
        town.Click("LanguageButton");
        town.UntilShown<LanguagePopup>();
        town.Click("Language_1");
        Assert.Contains("Langue", town.Texts("LanguagePopup"));
        town.Press(Key.Escape);
        town.UntilShown<SettingsPopup>();
        Assert.Superset(new HashSet<string> { "Réglages", "Français" }, town.Texts("SettingsPopup").ToHashSet());
        town.Press(Key.Escape);
        town.Run(seconds: 1);
        Assert.Contains("Boutique", town.Texts("HudPanel"));

        town.Restart();
        Assert.Equal("fr", LocalizationManager.CurrentLanguage);
        // Switched off, both volumes rest at 0.0001 and not at zero.
        Assert.Equal((0.0001f, 0.0001f), (SoundManager.Instance!.GetMusicVolume(), SoundManager.Instance.GetMasterVolume()));
        Assert.Equal([false, false, false, false], Open(town).Object.AllInChildren<Toggle>().Select(toggle => toggle.IsOn));
        // With the reminders off, two days away must leave no notification on the machine.
        town.World.Pause(true);
        town.World.Step((float)TimeSpan.FromDays(2).TotalSeconds);
        Assert.Empty(town.Machine.Notifications);
    }

    [Fact]
    public void Without_an_address_the_game_answers_by_itself_and_with_one_the_browser_does()
    {
        using var town = new TestTown();
        Open(town);
        Assert.Null(town.Find("CommunityTab"));
        town.Click("HelpTab");
        // A file address must be handled like a missing one, so the terms button brings the
        // message box as the other two do.
        WebAddresses.Of(town.World).TermsOfService = "file:///bin/sh";
        foreach (var button in (string[])["FaqButton", "PrivacyButton", "TermsButton"])
        {
            town.Click(button);
            Assert.True(MessageBox.IsShown(town.World));
            // Escape must close only the message box on top, and leave the settings open for the
            // next button.
            town.Press(Key.Escape);
            Assert.False(MessageBox.IsShown(town.World));
            Assert.True(town.Shown<SettingsPopup>()!.IsOpened);
        }
        WebAddresses.Of(town.World).Privacy = "https://cats.example/privacy";
        town.Click("PrivacyButton");
        Assert.Equal(["https://cats.example/privacy"], town.Machine.Pages);
        town.Click("CopyButton");
        Assert.Equal(Bootstrap.App!.LocalProgress.PlayerId, town.Machine.Clipboard);

        var desk = SupportDesk.Instance;
        // The support desk has to outlive a reload: the same instance must serve afterwards.
        town.BeginAnew(Bootstrap.App.Reload);
        Assert.Same(desk, SupportDesk.Instance);
    }

    [Fact]
    public void Nothing_is_said_about_the_connection_while_its_state_is_unknown()
    {
        using var town = new TestTown();
        // Three readings: nothing at the start, "Online" after a minute, and nothing again five
        // minutes later.
        Assert.DoesNotContain("Connection", ReadHelp());
        town.Run(minutes: 1);
        Assert.Contains("Online", ReadHelp());
        town.Run(minutes: 5);
        Assert.DoesNotContain("Connection", ReadHelp());

        string ReadHelp()
        {
            Open(town);
            town.Click("HelpTab");
            var texts = string.Join('\n', town.Texts("SettingsPopup"));
            town.Press(Key.Escape);
            town.Run(seconds: 0.5);
            return texts;
        }
    }

    /// <summary>
    /// The limit applies to whole seconds: 60.4 counts as 60 and is online, 60.6 counts as 61 and
    /// is past it. Beyond the limit the flag decides between the offline text and none. A time of
    /// 2.5 shows as 2, and a negative one as 0.
    /// </summary>
    [Theory]
    [InlineData(60.4, true, "set.help.online 60"), InlineData(60.6, true, "set.help.offline"), InlineData(60.6, false, "")]
    [InlineData(2.5, false, "set.help.online 2"), InlineData(-3600, false, "set.help.online 0")]
    public void The_connection_counts_as_lost_a_minute_after_the_last_answer(double seconds, bool isOffline, string text)
    {
        var status = SettingsPopup.DescribeConnection(TimeSpan.FromSeconds(seconds), isOffline);
        // A status without text or parameter leaves only the space between them, which Trim turns
        // into the empty string expected.
        Assert.Equal(text, $"{status.TextID} {status.Params?["0"]}".Trim());
    }

    internal static SettingsPopup Open(TestTown town)
    {
        town.Run(seconds: 0.5);
        town.Click("SettingsButton");
        return town.UntilShown<SettingsPopup>();
    }
}
