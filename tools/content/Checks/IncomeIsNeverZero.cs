using Shared.GameArea.Buildings;

namespace Moxa.Content.Checks;

/// <summary>What an hour of a building makes is what a missing item is priced by, and what every won hunt is divided by.</summary>
public sealed class IncomeIsNeverZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from step in contents.Design.All<StorageMetrics>().Concat(contents.Design.All<ExtractionMetrics>())
        where step.Number("_incomePerHour") < 1
        select step.Wrong("_incomePerHour has to be above 0, on ruins too.");
}
