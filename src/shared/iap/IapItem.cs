using System.Globalization;

namespace Shared.IAP;

/// <summary>A product as the store offers it to this player.</summary>
public sealed class IapItem
{
    public IAPData Model { get; init; }
    public bool Enable { get; init; }
    public string IsoCurrencyCode { get; init; }
    public decimal LocalizedPrice { get; init; }

    /// <param name="useCurrencyCode">Whether to write USD instead of $, for fonts without the currency's symbol.</param>
    public string GetLocalizedPrice(bool useCurrencyCode) => Format(LocalizedPrice, useCurrencyCode);

    /// <inheritdoc cref="GetLocalizedPrice"/>
    public string GetLocalizedWithoutDiscount(bool useCurrencyCode) =>
        Format(LocalizedPrice * 100 / (100 - Model.Discount), useCurrencyCode);

    private string Format(decimal price, bool useCurrencyCode) =>
        !useCurrencyCode && CurrencyHelper.TryGetCulture(IsoCurrencyCode, out var culture)
            ? price.ToString("C", culture)
            : price.ToString("N2", CultureInfo.CurrentCulture) + IsoCurrencyCode;
}
