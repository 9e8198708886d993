/*
 * Starts the game's managers from one ordered table and keeps those that other code asks for in
 * properties. StartManagers runs the table twice: OnCreated starts the entries that need no game,
 * and InitGame starts the rest once StateProcessor is set. RegisterManager initializes a manager
 * before it joins the list for frame updates, pauses and shutdown. An entry may read only
 * properties that earlier entries have set, as FontManager does with Assets, so moving one can
 * pass null to a constructor. Until its entry has run, a property is null despite its non-nullable
 * type.
 */
using Game.Ads;
using Game.App;
using Game.App.Scenarios;
using Game.App.Scenarios.Actors;
using Game.Assets;
using Game.Gameboard.Minigames;
using Game.GameCamera;
using Game.Integrations;
using Game.Integrations.Accounts;
using Game.Integrations.Notifications;
using Game.Localization;
using Game.Pools;
using Game.Store;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.Shop;

namespace Game.Managers;

public sealed partial class GameManager
{
    /// <summary>
    /// The managers in the order in which they start and are updated; they end in reverse order. Those that need the player's game start
    /// when it is loaded. A manager's property is set when the manager is ready.
    /// </summary>
    private static (bool NeedsGame, Action<GameManager> Start)[] Managers { get; } =
    [
        (NeedsGame: false, g => g.Assets = g.RegisterManager(new AssetManager(g))),
        (NeedsGame: false, g => g.Fonts = g.RegisterManager(
            new FontManager(g.Assets, g.World.Resources.Load<FontComparer>("settings/Fonts")!))),
        (NeedsGame: false, g => g.PoolManager = g.RegisterManager(new PoolManager(g.World))),
        (NeedsGame: false, g => g.RegisterManager(new ActorManager(g.World))),
        (NeedsGame: false, g => g.RegisterManager(new SaveWarnings(g.World))),
        (NeedsGame: true, g => g.Scenes = g.RegisterManager(new SceneLoader(g))),
        (NeedsGame: true, g => g.UI = g.RegisterManager(new UIManager(g))),
        (NeedsGame: true, g => g.RegisterManager(new SignInReminder(g))),
        (NeedsGame: true, g => g.Cameras = g.RegisterManager(CameraManager.Create(g))),
        (NeedsGame: true, g => g.IapManager = g.RegisterManager(new IapManager(g, Bootstrap.Store))),
        (NeedsGame: true, g => g.ShopNotifications = g.RegisterManager(new ShopNotifications(GameArea, g.World.Preferences))),
        (NeedsGame: true, g => g.Notifications = g.RegisterManager(new NotificationsManager(g))),
        (NeedsGame: true, g => g.Minigames = g.RegisterManager(new MinigameScheduler(g))),
        (NeedsGame: true, g => g.RateUsScheduler = g.RegisterManager(new RateUsScheduler(g.World, GameArea))),
        (NeedsGame: true, g => g.AdsBooker = new AdsBooker(
            GameArea.Config.AdsConfigs, g.StateProcessor, g.RegisterManager(new AdsManager(new StandInAdsService())), g.World.Clock)),
        (NeedsGame: true, g => g.TreasureHuntingGame = g.RegisterManager(new TreasureHuntingGame(g, g.AdsBooker))),
        (NeedsGame: true, g => g.RegisterManager(new TutorialManager(g))),
    ];

    /// <summary>
    /// Set in OnCreated after Instance, because creating the localization reads Instance.World. It
    /// isn't in the table, so OnDestroyed shuts it down separately, after the managers.
    /// </summary>
    public LocalizationManager Localization { get; private set; } = null!;
    public AssetManager Assets { get; private set; } = null!;
    /// <summary>
    /// If a label updates its text before this is set, LText logs the exception and keeps the
    /// label's font.
    /// </summary>
    public FontManager Fonts { get; private set; } = null!;
    public PoolManager PoolManager { get; private set; } = null!;
    public SceneLoader Scenes { get; private set; } = null!;
    public NotificationsManager Notifications { get; private set; } = null!;
    /// <summary>
    /// Set by InitGame, because it needs the app entry, which the table's actions don't receive. It
    /// isn't registered, so the manager list never updates, pauses or shuts it down.
    /// </summary>
    public SocialLoginManager SocialLogin { get; private set; } = null!;
    public UIManager UI { get; private set; } = null!;
    public CameraManager Cameras { get; private set; } = null!;
    public MinigameScheduler Minigames { get; private set; } = null!;
    public RateUsScheduler RateUsScheduler { get; private set; } = null!;
    /// <summary>
    /// Still null if the player quits before the game is loaded, so OnQuit checks for that.
    /// </summary>
    public TreasureHuntingGame TreasureHuntingGame { get; private set; } = null!;
    public IapManager IapManager { get; private set; } = null!;
    public ShopNotifications ShopNotifications { get; private set; } = null!;
    /// <summary>
    /// Only the AdsManager inside is registered; the booker itself gets no calls from the manager
    /// list.
    /// </summary>
    public IAdsBooker AdsBooker { get; private set; } = null!;
}
