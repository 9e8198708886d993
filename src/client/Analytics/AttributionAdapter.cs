using System.Globalization;
using Game.App;

namespace Game.Analytics;

/// <summary>Reports to the install-attribution service only the player's id, at the start, and purchases.</summary>
public sealed class AttributionAdapter(AnalyticsSink sink) : IAnalytics
{
    /// <summary>The developer key. It is a secret and must never be written to the file.</summary>
    private static string Id => AppConfig.AttributionKey;

    public void Initialize(UserProperties userProperties) =>
        sink.Write("initialize", ("customer_user_id", userProperties.PlayerId), ("has_key", Id != ""));

    public void TrackInAppPurchaseCustom(Payment payment) => sink.Write("af_purchase",
        ("af_currency", payment.Currency),
        ("af_revenue", payment.Price.ToString("0.##", CultureInfo.InvariantCulture)),
        ("af_quantity", "1"),
        ("af_content_id", payment.ProductId),
        ("practice", payment.IsPractice));
}
