// Elsewhere in the client, plain "Analytics" would mean the namespace Game.Analytics.
global using AnalyticsHub = Game.Analytics.Analytics;
using Game.App;
using Game.Gameboard;
using Game.Managers;
using Moxa.Engine;
using Shared.GameArea.Items;

namespace Game.Analytics;

/// <summary>Passes each milestone, and the player's properties, on to the adapters of all analytics services.</summary>
public sealed class Analytics : Component, IAnalytics
{
    private const string Unknown = "Unknown";

    /// <summary>
    /// Stays empty until OnCreated fills it, so a call before that reaches no adapter and does
    /// nothing.
    /// </summary>
    private List<IAnalytics> _analytics = [];
    private bool _isHandled;

    public static Analytics? Instance { get; private set; }

    public void Initialize(UserProperties userProperties) => _analytics.ForEach(a => a.Initialize(userProperties));

    /// <summary>Ignores the argument, and reads the current properties from the game.</summary>
    public void SetUserProperties(UserProperties? userProperties = null)
    {
        var properties = GetUserProperties();
        _analytics.ForEach(a => a.SetUserProperties(properties));
    }

    public void TrackPlayerLevelUp(int playerLevel) => _analytics.ForEach(a => a.TrackPlayerLevelUp(playerLevel));
    public void TrackCatSummon(string? catId) => _analytics.ForEach(a => a.TrackCatSummon(catId));
    public void TrackCatLevelUp(string? cat, int catLevel) => _analytics.ForEach(a => a.TrackCatLevelUp(cat, catLevel));
    public void TrackQuestComplete(string? questId) => _analytics.ForEach(a => a.TrackQuestComplete(questId));
    public void TrackTutorialStepComplete(string? tutorialStepName) =>
        _analytics.ForEach(a => a.TrackTutorialStepComplete(tutorialStepName));
    public void TrackInAppPurchaseCustom(Payment payment) => _analytics.ForEach(a => a.TrackInAppPurchaseCustom(payment));
    public void TrackScreenViewCustom(string? screenName) => _analytics.ForEach(a => a.TrackScreenViewCustom(screenName));

    public void TrackEarnVirtualCurrency(string? earnType, string? resource, long resourceAmount) =>
        _analytics.ForEach(a => a.TrackEarnVirtualCurrency(earnType, resource, resourceAmount));

    public void TrackSpendVirtualCurrency(string? spendType, string? objId, string? resource, long resourceAmount) =>
        _analytics.ForEach(a => a.TrackSpendVirtualCurrency(spendType, objId, resource, resourceAmount));

    protected override void OnCreated()
    {
        // A surplus component returns before it gets any adapters, so events aren't passed on
        // twice. An instance that is no longer alive doesn't count, and is replaced.
        if (Instance is { IsAlive: true })
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        var folder = AppConfig.AnalyticsFolder(World.Application);
        // The order of this list is the order in which each call reaches the adapters.
        _analytics =
        [
            new CrashAnalyticsAdapter(Sink("crash-analytics"), new CrashReports(folder, World.Clock)),
            new SocialAppEventsAdapter(Sink("app-events")),
            new AttributionAdapter(Sink("attribution")),
        ];

        // Gives each service its own file in the shared folder: "attribution" writes to
        // attribution.log.
        AnalyticsSink Sink(string service) => new(Path.Combine(folder, $"{service}.log"), World.Clock);
    }

    protected override void OnFrame(float seconds)
    {
        // The game manager may appear later than this component, so each frame looks for it until
        // Handle has run once.
        if (!_isHandled && Instance == this && GameManager.Instance is { } game) Handle(game);
    }

    protected override void OnDestroyed()
    {
        // A surplus component that destroys itself must not clear the reference to the one in use.
        if (Instance == this) Instance = null;
    }

    private static UserProperties GetUserProperties()
    {
        // Every step may still be null, as before a player is loaded, and the text is then
        // Unknown. Only null counts as missing: level 0 gives "0".
        var area = GameManager.Instance?.StateProcessor?.Context.Player.GameArea;
        return new(Bootstrap.App?.LocalProgress.PlayerId ?? Unknown,
            Text(area?.CurrentLevelData.Level), Text(area?.Buildings.TownHall?.State.Level), Unknown);

        static string Text(int? level) => level is null ? Unknown : $"{level}";
    }

    private void Handle(GameManager game)
    {
        // Set first, so that an exception further down can't make OnFrame subscribe again in the
        // next frame.
        _isHandled = true;
        Listen(() => game.GameAreaObjectLoaded += HandleAreaLoaded, () => game.GameAreaObjectLoaded -= HandleAreaLoaded);
        Initialize(GetUserProperties());
    }

    private void HandleAreaLoaded(GameAreaObject view)
    {
        // Sends the properties again, because Handle may have run before the area was there and
        // sent Unknown for the levels.
        SetUserProperties();
        // Both lambdas of a pair capture this local, so unsubscribing reaches the inventory that
        // was subscribed to, even if GameArea returns another one by then.
        var inventory = GameManager.GameArea.Inventory;
        Listen(() => inventory.ItemAdded += HandleAdded, () => inventory.ItemAdded -= HandleAdded);
        Listen(() => inventory.ItemRemoved += HandleRemoved, () => inventory.ItemRemoved -= HandleRemoved);
    }

    /// <summary>
    /// Turns an inventory gain into an earning, with the sender as its type. An amount without an
    /// item has no resource name to report, and is skipped.
    /// </summary>
    private void HandleAdded(ItemAmount amount, ItemSource source)
    {
        if (amount.Item is { } item) TrackEarnVirtualCurrency(source.SenderObject, item.Name, amount.Amount);
    }

    private void HandleRemoved(ItemAmount amount, ItemSource source)
    {
        // The sender is the only origin taken from the source, so it serves both as the type of
        // spending and as the object's id.
        if (amount.Item is { } item) TrackSpendVirtualCurrency(source.SenderObject, source.SenderObject, item.Name, amount.Amount);
    }
}
