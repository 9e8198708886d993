namespace Game.Analytics;

public sealed record UserProperties(string PlayerId, string PlayerLevel, string TownHallLevel, string AdvertisingId);

/// <param name="Price">In the player's currency, whose ISO code is <paramref name="Currency"/>.</param>
/// <param name="IsPractice">Whether the purchase came from the practice store, which takes no money.</param>
public sealed record Payment(string ProductId, decimal Price, string Currency, bool IsPractice);

/// <summary>The milestones that are reported to analytics services. An adapter handles those that its service wants.</summary>
public interface IAnalytics
{
    void Initialize(UserProperties userProperties);
    void SetUserProperties(UserProperties userProperties) { }
    void TrackPlayerLevelUp(int playerLevel) { }
    void TrackCatSummon(string? catId) { }
    void TrackCatLevelUp(string? cat, int catLevel) { }
    void TrackEarnVirtualCurrency(string? earnType, string? resource, long resourceAmount) { }
    void TrackSpendVirtualCurrency(string? spendType, string? objId, string? resource, long resourceAmount) { }
    void TrackQuestComplete(string? questId) { }
    void TrackTutorialStepComplete(string? tutorialStepName) { }
    void TrackInAppPurchaseCustom(Payment payment);
    void TrackScreenViewCustom(string? screenName) { }
}
