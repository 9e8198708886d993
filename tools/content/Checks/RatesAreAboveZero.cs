using System.Globalization;
using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>All rates for buying something with premium currency are above 0.</summary>
public sealed class RatesAreAboveZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from rates in contents.Design.All<PremiumExchangeModel>()
        from field in rates.Shape.Fields.Keys.Where(field => field != nameof(PremiumExchangeModel.Name))
        where decimal.Parse(rates.Text(field) ?? "0", CultureInfo.InvariantCulture) <= 0
        select rates.Wrong($"{field} has to be above 0.");
}
