using Game.Analytics;
using Game.App.Scenarios;
using Game.Integrations;
using Game.Integrations.Accounts;
using Game.Localization;
using Game.Managers;
using Game.Protobuf;
using Game.Rendering;
using Game.Store;
using Game.UI;
using Game.Utility;
using Moxa.Engine;
using Shared.App.Model;
using Shared.Platform.Logger;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>
/// The first component of the first scene. It begins a run of the client, and ends it when the scene is loaded anew. It also stores whose
/// game this device plays.
/// </summary>
public sealed class Bootstrap : Component, IProgressStorage
{
    public const string PlayerIdKey = "PlayerId";
    public const string PlayerSourceKey = "PlayerSource";

    private Vault? _vault;

    public static AppState? App { get; private set; }

    /// <summary>The server, set by the program before it loads the first scene. If null, the server is looked up in DNS.</summary>
    public static IServiceConfig? Server { get; set; }

    /// <summary>The store that sells things for money, if there is one. The server has to know the same store.</summary>
    public static IStore? Store { get; set; }

    /// <summary>Signs players in, if the server knows accounts. Set by the program before it loads the first scene.</summary>
    public static IAccountProvider? Accounts { get; set; }

    private Vault Vault => _vault ??= new(Path.Combine(World.Application.DataFolder, Vault.FileName));

    /// <summary>Begins a run of the client, and ends the one before. Errors are printed from here on.</summary>
    public static void Start(World world)
    {
        // Stop the story before any scene is unloaded: it would mistake disappearing actors for steps that the player has done.
        TutorialManager.Stop();
        // Pause the queue, or popups that waited for the story would open in the last frame of the old game. A game that was never loaded
        // has no UI.
        if (GameManager.Instance is { UI: { } ui }) ui.IsPopupQueuePaused = true;
        Log.ClearPrinters();
        Log.InstallPrinter(new AppLogPrinter(world.Queue, Terminal.PrintError));
        Task load = world.Scenes.Load(MainState.BootstrapScene).Task;
        load.HandleErrors();
    }

    /// <summary>Opens the game's page in a store, if it has one.</summary>
    public static void OpenMarket(World world)
    {
        if (WebAddresses.Of(world) is { HasStorePage: true } addresses) world.Application.OpenPage(addresses.StorePage);
    }

    public static Task OpenMarketAsync(World world)
    {
        OpenMarket(world);
        return Task.CompletedTask;
    }

    public static void Quit(World world) => world.Application.Quit();

    public static string NewPlayerId() => $"local-{Guid.NewGuid()}";

    public PlayerProgress LoadProgress()
    {
        var id = World.Preferences.Get(PlayerIdKey);
        if (id != "")
        {
            if (TryLoadSource(id, out var source)) return new PlayerProgress(id, source);
            // Without the account's keys the server won't hand out its town. The player gets a new town, and can sign in from there.
            SignInReminder.Request(World.Preferences);
            foreach (var item in Enum.GetValues<GameFeatureCacheItem>()) World.Preferences.Delete(item);
        }
        // The town's id was in the damaged file, and a server can't find the town without it.
        else if (World.Preferences.WasReplaced) World.Preferences.Set(SaveWarnings.TownLostKey, 1);
        var progress = PlayerProgress.CreateLocal(NewPlayerId());
        SaveProgress(progress);
        return progress;
    }

    public void SaveProgress(PlayerProgress value)
    {
        World.Preferences.Set(PlayerIdKey, value.PlayerId);
        // Encrypted, because anybody who can read the account's keys can play in its name.
        World.Preferences.Set(PlayerSourceKey,
            value.Source is null ? "" : Vault.Lock(ProtoSerializer.Instance.SerializeAsJson(value.Source)));
    }

    protected override void OnCreated()
    {
        AnalyticsTracker.TrackApplicationStart(World);
        World.Loader.Translate = LText.Translate;
        Object.Get<SetQualitySettings>()?.ApplyEngineSettings();
        LoadingScreen.Show(World, animate: false);
        App?.Dispose();
        var version = World.Application.Version is { Length: > 0 } text ? Version.Parse(text) : new Version(0, 0, 0, 0);
        App = new AppState(World, version, this, GameInbox.Renew(), Server ?? AppConfig.ServiceDiscovery(World));
    }

    protected override void OnStarted()
    {
        // Players quote this text when they write for help.
        LoadingScreen.SetText(
            World.Application.Version is { Length: > 0 } ? $"@{AppConfig.Environment} {App!.LocalProgress.PlayerId}" : "");
        SetQualitySettings.ApplyGameSettings();
        AnalyticsTracker.Init();
        FacebookSdk.Init(Accounts);
        AppleSignIn.Init(Accounts);
        SupportDesk.Install(World);
    }

    protected override void OnDestroyed()
    {
        App?.Dispose();
        App = null;
    }

    /// <summary>Loads the account to which the saved game belongs. The account is null if the game belongs to none.</summary>
    /// <returns>False if there is an account, but its stored keys can't be used.</returns>
    private bool TryLoadSource(string id, out PlayerCredentials? source)
    {
        source = null;
        var stored = World.Preferences.Get(PlayerSourceKey);
        if (stored == "") return true;
        try
        {
            // Older versions stored the keys unencrypted.
            var isOpen = !Vault.IsLocked(stored);
            if (!isOpen && !Vault.TryUnlock(stored, out stored)) throw new InvalidDataException("It was locked with another key.");
            source = ProtoSerializer.Instance.DeserializerFromJson<PlayerCredentials>(stored);
            // Don't trust unencrypted keys, which anybody could have written: encrypt them only once they have proved valid.
            if (!isOpen) Accounts?.Trust(source);
            if (Accounts?.AreValid(source) == false) return false;
            if (isOpen) SaveProgress(new PlayerProgress(id, source));
            return true;
        }
        catch (Exception e)
        {
            Log.Error(new InvalidDataException("The account of this device's game can't be read.", e));
            return false;
        }
    }
}
