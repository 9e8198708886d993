/*
 * Keeps the latest user properties and puts them in front of each milestone that it writes to the
 * sink. Initialize and SetUserProperties only replace the stored record and write nothing, so a
 * change shows up from the next event on. The tracking methods all go through Log, which joins the
 * properties with the event's own parameters.
 */
namespace Game.Analytics;

/// <summary>Reports app events to the social network. Each event begins with the user's properties.</summary>
public sealed class SocialAppEventsAdapter(AnalyticsSink sink) : IAnalytics
{
    /// <summary>
    /// Null until Initialize or SetUserProperties is called. Events before that are still written,
    /// with null for the four properties.
    /// </summary>
    private UserProperties? _userProperties;

    public void Initialize(UserProperties userProperties) => _userProperties = userProperties;
    public void SetUserProperties(UserProperties userProperties) => _userProperties = userProperties;

    public void TrackPlayerLevelUp(int playerLevel) => Log("player_level_up", ("player_level", playerLevel));
    /// <summary>
    /// A missing id is written as an empty string instead of null.
    /// </summary>
    public void TrackCatSummon(string? catId) => Log("cat_summon", ("cat_id", catId ?? ""));
    public void TrackCatLevelUp(string? cat, int catLevel) => Log("cat_levelup", ("cat_id", cat ?? ""), ("cat_level", catLevel));
    public void TrackQuestComplete(string? questId) => Log("quest_complete", ("quest_id", questId));
    public void TrackTutorialStepComplete(string? tutorialStepName) =>
        Log("tutorial_step_complete", ("tutorial_step_name", tutorialStepName));
    public void TrackScreenViewCustom(string? screenName) => Log("screen_view_custom", ("screen_name", screenName ?? ""));

    public void TrackEarnVirtualCurrency(string? earnType, string? resource, long resourceAmount) =>
        Log("earn_virtual_currency", ("earn_type", earnType ?? ""), ("resource", resource ?? ""), ("resource_amount", resourceAmount));

    public void TrackSpendVirtualCurrency(string? spendType, string? objId, string? resource, long resourceAmount) =>
        Log("spend_virtual_currency",
            ("spend_type", spendType ?? ""), ("obj_id", objId ?? ""), ("resource", resource ?? ""), ("resource_amount", resourceAmount));

    public void TrackInAppPurchaseCustom(Payment payment) =>
        Log("purchase", ("amount", payment.Price), ("currency", payment.Currency), ("practice", payment.IsPractice));

    /// <summary>
    /// The sink stores parameters by name, so an own parameter named like a property would replace
    /// its value. The different spelling keeps them apart: a level-up to 5 writes player_level 5
    /// beside the stored PlayerLevel, which may still be the old one.
    /// </summary>
    private void Log(string name, params ReadOnlySpan<(string, object?)> own) => sink.Write(name,
    [
        ("PlayerLevel", _userProperties?.PlayerLevel),
        ("TownHallLevel", _userProperties?.TownHallLevel),
        ("Advertising_id", _userProperties?.AdvertisingId),
        ("PlayerId", _userProperties?.PlayerId),
        .. own,
    ]);
}
