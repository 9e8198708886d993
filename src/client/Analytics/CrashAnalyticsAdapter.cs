/*
 * Writes chosen milestones to the sink and passes exceptions on to CrashReports. Initialize has to
 * run before exceptions can be recorded, because it puts the reports into a static field, which
 * RecordException and the handler for unhandled exceptions read. Until then both drop what they
 * get, while milestones go straight to the sink and need no preparation.
 */
using System.Diagnostics.CodeAnalysis;

namespace Game.Analytics;

/// <summary>Reports events to the service for analytics and crash reports.</summary>
public sealed class CrashAnalyticsAdapter(AnalyticsSink sink, CrashReports reports) : IAnalytics
{
    private static readonly TimeSpan _sessionTimeout = TimeSpan.FromMinutes(30);

    /// <summary>Static, so that errors are also reported while the client reloads and has no adapter.</summary>
    private static CrashReports? _reports;

    /// <summary>
    /// A static constructor runs once per process, so new adapters after a reload don't add a
    /// second handler, which would record a crash twice. The handler reads the field only at the
    /// time of the crash, and so uses the latest reports.
    /// </summary>
    static CrashAnalyticsAdapter() =>
        AppDomain.CurrentDomain.UnhandledException += (_, e) => _reports?.Record((Exception)e.ExceptionObject, isFatal: true);

    /// <summary>
    /// The attribute tells the compiler that _reports isn't null once this is true, which
    /// RecordException relies on.
    /// </summary>
    [MemberNotNullWhen(true, nameof(_reports))]
    public static bool IsReady => _reports is not null;

    public static void RecordException(Exception exception)
    {
        if (IsReady) _reports.Record(exception, isFatal: false);
    }

    public void Initialize(UserProperties userProperties)
    {
        // The user id is set before the reports are published in the static field, so that no
        // error recorded through it lacks the id.
        reports.UserId = userProperties.PlayerId;
        _reports = reports;
        sink.Write("initialize",
            ("sign_up_method", "Google"), ("user_id", userProperties.PlayerId), ("session_timeout", _sessionTimeout.TotalSeconds));
    }

    public void SetUserProperties(UserProperties userProperties) => sink.Write("user_properties",
        ("userId", userProperties.PlayerId),
        ("PlayerLevel", userProperties.PlayerLevel),
        ("TownHallLevel", userProperties.TownHallLevel),
        ("Advertising_id", userProperties.AdvertisingId));

    public void TrackCatSummon(string? catId) => sink.Write("cat_summon", ("cat_id", catId));
    public void TrackCatLevelUp(string? cat, int catLevel) => sink.Write("cat_levelup", ("cat_id", cat), ("cat_level", catLevel));
    public void TrackQuestComplete(string? questId) => sink.Write("quest_complete", ("quest_id", questId));

    public void TrackEarnVirtualCurrency(string? earnType, string? resource, long resourceAmount) =>
        sink.Write("earn_virtual_currency", ("earn_type", earnType), ("resource", resource), ("resource_amount", resourceAmount));

    public void TrackSpendVirtualCurrency(string? spendType, string? objId, string? resource, long resourceAmount) => sink.Write(
        "spend_virtual_currency", ("spend_type", spendType), ("obj_id", objId),
        ("resource", resource), ("resource_amount", resourceAmount));

    public void TrackTutorialStepComplete(string? tutorialStepName) =>
        sink.Write("tutorial_step_complete", ("tutorial_step_name", tutorialStepName));

    /// <summary>
    /// Leaves out the price and the currency, unlike the purchase events of the other adapters.
    /// </summary>
    public void TrackInAppPurchaseCustom(Payment payment) =>
        sink.Write("in_app_purchase_custom", ("iap_id", payment.ProductId), ("practice", payment.IsPractice));
}
