using Shared.GameArea.Buildings;

namespace Moxa.Content.Checks;

/// <summary>The rules divide by a building's income per hour: for the price of a missing item, and after every won hunt.</summary>
public sealed class IncomeIsNeverZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from step in contents.Design.All<StorageMetrics>().Concat(contents.Design.All<ExtractionMetrics>())
        where step.Number("_incomePerHour") < 1
        select step.Wrong("_incomePerHour has to be above 0, on ruins too.");
}
