using System.Globalization;
using Shared.GameArea;

namespace Moxa.Content.Checks;

/// <summary>Nothing that can be had for glints is had for none.</summary>
public sealed class RatesAreAboveZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from rates in contents.Design.All<PremiumExchangeModel>()
        from field in rates.Shape.Fields.Keys.Where(field => field != nameof(PremiumExchangeModel.Name))
        where decimal.Parse(rates.Text(field) ?? "0", CultureInfo.InvariantCulture) <= 0
        select rates.Wrong($"{field} has to be above 0.");
}
