using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Shared.IAP;

/// <summary>Finds the symbol of a currency, and the culture that formats its prices.</summary>
public static class CurrencyHelper
{
    /// <summary>The currencies that were already searched for, because a search through all cultures is slow.</summary>
    private static readonly ConcurrentDictionary<string, (string Symbol, CultureInfo Culture)?> _lookup = new();

    public static bool TryGetCurrencySymbol(string isoCurrencySymbol, [NotNullWhen(true)] out string? symbol)
    {
        symbol = _lookup.GetOrAdd(isoCurrencySymbol, Find)?.Symbol;
        return symbol is not null;
    }

    public static bool TryGetCulture(string isoCurrencySymbol, [NotNullWhen(true)] out CultureInfo? culture)
    {
        culture = _lookup.GetOrAdd(isoCurrencySymbol, Find)?.Culture;
        return culture is not null;
    }

    private static (string, CultureInfo)? Find(string isoCurrencySymbol)
    {
        foreach (var culture in CultureInfo.GetCultures(CultureTypes.SpecificCultures))
        {
            if (TryGetRegion(culture) is { } region && region.ISOCurrencySymbol == isoCurrencySymbol)
                return (region.CurrencySymbol, culture);
        }
        return null;
    }

    private static RegionInfo? TryGetRegion(CultureInfo culture)
    {
        try
        {
            return new(culture.Name);
        }
        catch (ArgumentException)
        {
            return null;        // Some cultures belong to no country.
        }
    }
}
