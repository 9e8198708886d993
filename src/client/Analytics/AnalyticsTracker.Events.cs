/*
 * Turns calls from screens and managers into named events and hands them to Track, which does
 * nothing while there is no Context. Two of the events also change the saved state: a payment
 * updates the totals and dates before its event is tracked, and an opened screen becomes the last
 * screen after its event was built. The building attributes made by Describe are shared with the
 * message handlers of this class.
 */
using Game.UI;
using Orvanta.EventTracker.Attributes;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.IAP;

namespace Game.Analytics;

/// <content>The usage events that screens and managers report. A 0 is left out of an event unless the number is cast to nullable.</content>
public static partial class AnalyticsTracker
{
    public static void TrackApplicationPause() => Track("application_pause");
    public static void TrackPlayerLevelUp() => Track("player_level_up");

    public static void TrackError(Exception exception)
    {
        // Reports the innermost exception, because a wrapper says little about the cause. The
        // location is the last word of its stack trace, thus from the outermost recorded frame,
        // and is null if the exception was never thrown.
        var cause = exception.GetBaseException();
        Track("error", new()
        {
            { "error_type", cause.GetType().Name },
            { "error_message", cause.Message },
            { "error_location", cause.StackTrace?.TrimEnd().Split()[^1] },
        });
    }

    public static void TrackPayment(Payment payment, IAPData? config)
    {
        if (Context is not { State: var state } context) return;
        state.PaymentsCount++;
        // Adds the price from the config, not the one paid, because payments can be in different
        // currencies. Without a config the payment still counts, but adds 0: after prices of 4.99
        // and 1.99 and one unknown, the count is 3 and the sum 6.98.
        state.PaymentsSum += config?.Price ?? 0;
        state.LastPaymentDate = context.Now;
        // The default date means that there was no payment yet, so only the first one sets this.
        if (state.FirstPaymentDate == default) state.FirstPaymentDate = context.Now;
        Track("iap", new()
        {
            { "iap_id", payment.ProductId },
            { "iap_sku_price", (decimal?)payment.Price },
            { "iap_sku_currency", payment.Currency },
            { "iap_usd_price", config?.Price },
            { "iap_practice", payment.IsPractice },
        });
    }

    /// <summary>
    /// Name and index form one value: "intro" and 3 give "intro_3".
    /// </summary>
    public static void TrackTutorialStepComplete(string name, int index) =>
        Track("tutorial_step_complete", new() { { "tutorial_step", $"{name}_{index}" } });

    public static void TrackBuildingUpgrade(Building building) => Track("building_upgrade_start", Describe(building));

    public static void TrackBuildAccept(Building building, bool upgrading) =>
        Track(upgrading ? "building_upgraded" : "building_created", Describe(building));

    public static void TrackCatLevelUp(Cat cat) =>
        Track("cat_level_up", new() { { "cat_id", cat.Data.Name }, { "cat_name", cat.Data.Name }, { "cat_level", (int?)cat.Level.Value } });

    public static void TrackCatSkillUp(Cat cat, Skill skill) =>
        Track("cat_skill_up",
            new() { { "cat_name", cat.Data.Name }, { "skill_name", skill.Model.Name }, { "skill_level", (int?)skill.Level } });

    /// <param name="time">When the notification was due.</param>
    public static void TrackNotificationSend(string? name, DateTime time) =>
        Track("notification_send", new() { { "notification_id", name } }, time);

    public static void TrackNotificationAccept(string? name) => Track("notification_accept", new() { { "notification_id", name } });

    public static void TrackElementInteraction(string name, int id) =>
        Track("element_interaction", new() { { "element_name", name }, { "element_id", id } });

    private static void TrackScreenOpen(Popup popup, bool isReopened)
    {
        // Popups on these layers don't count as screens: they send no event and leave LastScreen
        // as it is.
        if (popup.Layer is UIManager.Layers.World or UIManager.Layers.Hud or UIManager.Layers.Tutorial) return;
        // Context can't be null here: Init subscribes this handler only when there is a context,
        // and TrackApplicationStart removes it through Destroy before it clears the context.
        var (screen, state) = (popup.GetType().Name, Context!.State);
        // The event must be built before LastScreen changes. On the way from screen A to screen B
        // it then has B as screen_id and A as current_screen_id.
        WhenBuilt(Track("screen_open", new() { { "screen_id", screen } }), () => state.LastScreen = screen);
    }

    private static EventAttributes Describe(Building building, string? category = null, int? duration = null) => new()
    {
        { "building_id", building.Item.Name },
        { "building_category", category },
        { "building_level", (int?)building.State.Level },
        { "building_duration", duration },
    };
}
