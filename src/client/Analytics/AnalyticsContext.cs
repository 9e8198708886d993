/*
 * Supplies the attributes that go with usage events and keeps the analytics state that outlives a
 * run. The state is read from the preferences once, when the instance is created; after that the
 * tracker changes State in memory and calls Save to write it back as JSON. AnalyticsTracker
 * installs Default, Advertising, Session and Game as delegates, but Device and Player as finished
 * results, so those two describe the moment at which the tracker was initialized.
 */
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text.Json;
using Game.App;
using Game.Managers;
using Moxa.Engine;
using Orvanta.EventTracker.Attributes;
using Shared.Platform.Logger;

namespace Game.Analytics;

/// <summary>
/// The attributes that all usage events have in common. One instance serves the whole run of the program, through all reloads.
/// </summary>
public sealed class AnalyticsContext(World world)
{
    public const string DeviceKey = "device";
    public const string PlayerKey = "player";
    public const string AdvertisementKey = "ads";
    public const string SessionKey = "session";
    public const string GameKey = "game";

    private const string DeviceIdKey = "DeviceId";

    public World World => world;
    /// <summary>
    /// New for each instance, while State.CurrentSessionId still holds the saved id of the last run
    /// until TrackSessionStart overwrites it. The tracker compares the two to see whether an older
    /// session has to be ended.
    /// </summary>
    public string SessionId { get; } = $"{Guid.NewGuid()}";
    public PersistentState State { get; } = Load(world.Preferences.Get(AnalyticsTracker.StorageKey, "{}"));
    public DateTime Now => world.Clock.GetUtcNow().UtcDateTime;

    /// <summary>
    /// Changes to State stay in memory until this runs. The tracker calls it when a session starts
    /// and then every 30 seconds.
    /// </summary>
    public void Save() => world.Preferences.Set(AnalyticsTracker.StorageKey, JsonSerializer.Serialize(State));

    /// <summary>
    /// The frame rate comes from the length of the latest frame alone, not from an average: a delta
    /// of 0.02 gives 50.
    /// </summary>
    public EventAttributes Default() => new()
    {
        { "fps", (int)MathF.Round(1 / world.Clock.UnscaledDelta) },
        { "current_screen_id", State.LastScreen },
    };

    /// <summary>
    /// The short name of the system is its description up to the first space. The language is named
    /// in English from the first part of the locale, so "de-AT" becomes "de" and then "German".
    /// </summary>
    public EventAttributes Device() => new()
    {
        { "id", DeviceId() },
        { "os", RuntimeInformation.OSDescription.Split(' ')[0] },
        { "os_version", RuntimeInformation.OSDescription },
        { "model", RuntimeInformation.RuntimeIdentifier },
        { "screen_size", $"{(int)world.Screen.Size.X}x{(int)world.Screen.Size.Y}" },
        { "lang", CultureInfo.GetCultureInfo(world.Application.Locale.Split('-')[0]).EnglishName },
    };

    /// <summary>
    /// An empty stored player id is turned into null, so that it doesn't pass for a real id.
    /// </summary>
    public EventAttributes Player() => new()
    {
        { "id", world.Preferences.Get(Bootstrap.PlayerIdKey) is { Length: > 0 } id ? id : null },
        { "payments_count", State.PaymentsCount },
        { "payments_sum", State.PaymentsSum },
        { "first_session_date", State.FirstSessionDate },
        { "first_payment_date", State.FirstPaymentDate },
        { "last_payment_date", State.LastPaymentDate },
    };

    /// <summary>Leaves out the attribution service's key, which is a secret and must not appear in any event.</summary>
    public EventAttributes Advertising() => new() { { "advertising_id", State.AdvertisingId } };

    /// <summary>
    /// The id comes from the saved state and not from SessionId, so a session_end event for the
    /// last run still carries that run's id. This is why the state may change only after that event
    /// was built.
    /// </summary>
    public EventAttributes Session() => new()
    {
        { "id", State.CurrentSessionId },
        { "local_time", world.Clock.GetLocalNow().DateTime },
        { "app_version", world.Application.Version },
        { "app_env", AppConfig.Environment },
    };

    public static EventAttributes Game()
    {
        // Without a running game there is no manager, state processor, context or player, and the
        // event gets no game attributes.
        if (GameManager.Instance?.StateProcessor?.Context is not { Player.GameArea: var area } context) return [];
        return new()
        {
            { "config_version", context.Models.ModelVersion },
            { "player_level", area.CurrentLevelData.Level },
            { "town_hall_level", area.Buildings.TownHall?.State.Level ?? 0 },
            { "cats_count", area.Cats.Count },
            { "cats_capacity", area.Buildings.CatHouses.Sum(house => house.State.Metrics.CatCapacity) },
            { "coins", area.CurrentCoins.Amount },
            { "materials", area.CurrentMaterials.Amount },
            { "food", area.CurrentFoods.Amount },
            { "premium", area.CurrentPremium.Amount },
            { "game_dungeon_energy", area.ThDungeon?.Energy ?? 0 },
            { "game_dungeon_maps_count", area.ThDungeon?.TotalDungeonsPlayed ?? 0 },
        };
    }

    private static PersistentState Load(string json)
    {
        // The JSON text "null" deserializes to null without an exception, so it needs its own
        // fallback to a fresh state.
        try { return JsonSerializer.Deserialize<PersistentState>(json) ?? new(); }
        catch (JsonException e)
        {
            // The wrapping exception adds the storage key to the log. The unreadable text stays in
            // the preferences until the next Save replaces it.
            Log.Error(new InvalidDataException($"{AnalyticsTracker.StorageKey} can't be read, and begins anew.", e));
            return new();
        }
    }

    /// <summary>A random id, created at the first start, which tells nothing about the machine.</summary>
    private string DeviceId()
    {
        // The id is written only if the key is missing, so later runs find the same one. The
        // format "N" gives 32 hex digits without dashes.
        if (!world.Preferences.Has(DeviceIdKey)) world.Preferences.Set(DeviceIdKey, $"{Guid.NewGuid():N}");
        return world.Preferences.Get(DeviceIdKey);
    }

    /// <summary>
    /// The members are saved as JSON under their names: never rename them. Dates are in UTC, and the default date means "never".
    /// </summary>
    public sealed class PersistentState
    {
        public string? CurrentSessionId { get; set; }
        /// <summary>
        /// Emptied by Init and set after each screen_open event, so that event still names the
        /// screen before it.
        /// </summary>
        public string? LastScreen { get; set; }
        public int PaymentsCount { get; set; }
        public decimal PaymentsSum { get; set; }
        /// <summary>
        /// Refreshed every 30 seconds while the tracker runs, so after a crash it is at most about
        /// that much older than the real end of the run.
        /// </summary>
        public DateTime LastActivityTime { get; set; }
        public DateTime FirstSessionDate { get; set; }
        public DateTime FirstPaymentDate { get; set; }
        public DateTime LastPaymentDate { get; set; }

        /// <summary>Always null, because a desktop has no advertising id.</summary>
        public string? AdvertisingId { get; set; }
    }
}
