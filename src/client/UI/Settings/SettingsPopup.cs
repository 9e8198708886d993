/*
 * Fills and runs a popup of tabbed pages for settings, community links and help. OnOpen reads the
 * current state from the managers into the controls and then shows the first page, so values are
 * fresh at each opening and aren't kept in fields. The click handlers write straight back to those
 * managers, with no step to confirm or undo. Handlers that lead to another popup go through
 * LeaveFor, which closes this one first. Toggle indexes and page indexes are the same numbers, so
 * both lists must keep the same order in the scene.
 */
using Game.App;
using Game.Integrations;
using Game.Integrations.Accounts;
using Game.Localization;
using Game.Managers;
using Game.Rendering;
using Game.Sound;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.App.Model;
using Shared.Assets;

namespace Game.UI.Settings;

/// <summary>The settings: sound, graphics, language, links to communities, and help. Changes take effect at once.</summary>
[Popup(nameof(SettingsPopup), PopupPriority.Common, blockedByTutorial: false)]
public sealed class SettingsPopup : Popup
{
    /// <summary>
    /// Index of the community tab in the toggle group, used to hide that tab. It has to follow if
    /// the tabs are put in another order.
    /// </summary>
    private const int CommunityPage = 1;
    /// <summary>
    /// Volumes are read back as numbers but shown as on or off: a volume of 0.05 shows as off, and
    /// so does exactly 0.1.
    /// </summary>
    private const float AudibleVolume = 0.1f;
    /// <summary>
    /// Compared with seconds that are already rounded, so 60.4 s still counts as online and 61 s
    /// doesn't. Up to this limit the offline flag is ignored: 30 s gives the online text with 30,
    /// whatever the flag says.
    /// </summary>
    private const int OnlineSeconds = 60;

    [SceneField] private List<SceneObject> _pages = [];
    [SceneField] private UiToggleGroup _toggleGroup = null!;
    [SceneField] private LText _languageLabel = null!;
    [SceneField] private Toggle _musicToggle = null!, _soundToggle = null!, _graphicsToggle = null!, _remindersToggle = null!;
    [SceneField] private SceneObject _remindersSection = null!;
    [SceneField] private SceneObject _socialSection = null!, _socialButton = null!, _socialLabel = null!;
    [SceneField] private RectTransform _communities = null!;
    [SceneField] private LikeButtonView _likeButton = null!;
    [SceneField] private Label _version = null!, _playerId = null!;
    [SceneField] private LText _playerWithNetwork = null!;
    [SceneField] private UiNotificationCounter _unreadMessages = null!;

    public enum Community { Facebook, Twitter, Instagram, Discord }

    /// <summary>
    /// Empty while there is no app; the help page and the clipboard both take it from here.
    /// </summary>
    private static string PlayerId => Bootstrap.App?.LocalProgress.PlayerId ?? "";

    public static async Task<SettingsPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<SettingsPopup>(UIManager.Layers.Ui);
        popup.Open();
        return popup;
    }

    /// <summary>
    /// Returns nothing, so that it can serve as another popup's Closed callback. Errors go to
    /// HandleErrors, since nobody awaits the task.
    /// </summary>
    public static void Reopen() => _ = TryOpen().HandleErrors();

    /// <returns>Empty when nothing was sent for a while, so that the state of the connection isn't known.</returns>
    public static TextParams DescribeConnection(TimeSpan sinceLastSync, bool isOffline) => Math.Round(sinceLastSync.TotalSeconds) switch
    {
        > OnlineSeconds => isOffline ? TextParams.Format("set.help.offline") : default,
        // Negative if the computer's clock has been set back.
        var seconds => TextParams.Format("set.help.online", "0", (int)Math.Max(0, seconds)),
    };

    public override void DebugOpen() => Open();

    /// <summary>
    /// The toggle's own index picks the page.
    /// </summary>
    public void HandleToggle(UiSelectable toggle) => ShowPage(toggle.ToggleIndex);
    public void HandleMusicToggle() => SoundManager.Instance?.SetMusicVolume(_musicToggle.IsOn);
    public void HandleSoundToggle() => SoundManager.Instance?.SetMasterVolume(_soundToggle.IsOn);

    public void HandleGraphicsToggle()
    {
        FpsMonitor.UserForcedHighQualityGraphics = _graphicsToggle.IsOn;
        SetQualitySettings.SetQuality(_graphicsToggle.IsOn);
    }

    public void HandleRemindersToggle()
    {
        var game = GameManager.Instance;
        // Written directly to the local state and not sent as a command, hence the separate call
        // to UpdateCache after it.
        game.Context.LocalState.AllowPushNotifications = _remindersToggle.IsOn;
        game.StateProcessor.UpdateCache();
    }

    /// <summary>
    /// The settings come back when the language popup closes. They are opened anew, so OnOpen fills
    /// in the label of the language chosen there.
    /// </summary>
    public Task HandleLanguageClick() => LeaveFor(async () => (await LanguagePopup.TryOpen(force: false)).Closed = Reopen);
    public Task HandleRateUsClick() => LeaveFor(() => RateUsPopup.TryOpen(force: false));
    public Task HandleSignFbClick() => LeaveFor(() => LoginPopup.TryOpen(PlayerAccount.Facebook, force: true));
    public Task HandleSignAppleClick() => LeaveFor(() => LoginPopup.TryOpen(PlayerAccount.Apple, force: true));
    public void HandlePrivacyPolicyClick() => WebAddresses.ShowPrivacy(World);
    public void HandleTermsOfServiceClick() => WebAddresses.ShowTermsOfService(World);
    public static void HandleFaqClick() => SupportDesk.Instance?.OpenFaq();

    public void HandleCopyPlayerIdClick()
    {
        World.Application.Clipboard = PlayerId;
        HudPanel.ShowTooltip(new TooltipContent().AddMessage(TextParams.Format("set.help.idcopied")).SetOffset(100));
    }

    protected override void OnOpen(bool isReopening)
    {
        FillSettingsPage();
        FillCommunityPage();
        FillHelpPage();
        // Both calls are needed for tab and page to agree: one tells the toggle group, the other
        // switches the pages. Without them a reopened popup could show the page that was left
        // last.
        _toggleGroup.NotifyToggle(0);
        ShowPage(0);
    }

    protected override void OnDisabled() => HudPanel.HideTooltips();

    private void FillSettingsPage()
    {
        _languageLabel.ChangeTextId("set.lang." + LocalizationManager.CurrentLanguage);
        // Without a sound manager the volume is null, and comparing null with a number gives
        // false, so the toggle shows off.
        _musicToggle.IsOn = SoundManager.Instance?.GetMusicVolume() > AudibleVolume;
        _soundToggle.IsOn = SoundManager.Instance?.GetMasterVolume() > AudibleVolume;
        _graphicsToggle.IsOn = SetQualitySettings.IsHighQuality;
        _remindersSection.SetActive(World.Application.CanNotify);
        _remindersToggle.IsOn = GameManager.Instance.Context.LocalState.AllowPushNotifications;
        // A new town belongs to no account, even if another town on this device did.
        var isApplied = SocialLoginManager.IsAccountApplied(World.Preferences, PlayerAccount.Facebook)
            && Bootstrap.App?.LocalProgress.Source is not null;
        // The section depends only on whether accounts exist. Inside it, exactly one of the
        // sign-in button and the label is active.
        _socialSection.SetActive(Bootstrap.Accounts is not null);
        _socialButton.SetActive(!isApplied);
        _socialLabel.SetActive(isApplied);
    }

    private void FillCommunityPage()
    {
        // A community whose text in the current language isn't a web address gets no button.
        var linked = Enum.GetValues<Community>().Select(community => new CommunityInfo(community)).Where(info => info.HasLink).ToList();
        _communities.SetupItems(linked, _likeButton);
        // With no links at all the tab goes too, so the player can't reach an empty page.
        _toggleGroup.SetToggleVisibility(CommunityPage, linked.Count > 0);
    }

    private void FillHelpPage()
    {
        _version.Text = World.Application.Version;
        _playerId.Text = PlayerId;
        var game = GameManager.Instance.StateProcessor;
        var status = DescribeConnection(game.TimeSinceLastSync, game.IsOffline);
        // An empty status hides the whole line. For example, 75 s without a sync while not offline
        // says nothing, whereas a clock that was set back by 5 s shows 0 seconds.
        _playerWithNetwork.Object.SetActive(!status.IsEmpty);
        if (!status.IsEmpty)
            _playerWithNetwork.SetTextReplacement("0", LText.Fill(LocalizationManager.Instance.Get(status.TextID), status.Params));
        // The counter gets a function, not a number, and a missing support desk counts as no
        // messages.
        _unreadMessages.Initialize(() => SupportDesk.Instance?.UnreadMessages ?? 0, () => 0);
        _unreadMessages.Redraw();
    }

    private void ShowPage(int index)
    {
        // An index outside the list hides every page.
        for (var i = 0; i < _pages.Count; i++) _pages[i].SetActive(i == index);
    }

    private async Task LeaveFor(Func<Task> openNext)
    {
        // Waits until this popup has closed before opening the next one; if closing throws,
        // nothing is opened.
        await Close();
        await openNext();
    }

    /// <summary>A community on the web. Its address is one of the game's texts, so that each language can have its own.</summary>
    public readonly record struct CommunityInfo(Community Community)
    {
        /// <summary>
        /// The text keys contain the enum member's name, as in "set.like.Discord", so renaming a
        /// member also means renaming its texts.
        /// </summary>
        public string Label => "set.like." + Community;
        public string Link => LocalizationManager.Instance.Get("set.link." + Community);
        public bool HasLink => Application.IsWebAddress(Link);

        /// <summary>
        /// Discord takes the last arm, as would any community added without an icon of its own.
        /// </summary>
        public string Icon => Community switch
        {
            Community.Facebook => "heart",
            Community.Twitter => "bell",
            Community.Instagram => "star",
            _ => "paw",
        };
    }
}
