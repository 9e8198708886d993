using Shared.GameArea.Buildings;

namespace Moxa.Content.Checks;

/// <summary>The price of an item depends on how long a building needs to produce it. An income of 0 would make it far too high.</summary>
public sealed class IncomeIsNeverZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from step in contents.Design.All<StorageMetrics>().Concat(contents.Design.All<ExtractionMetrics>())
        where step.Number("_incomePerHour") < 1
        select step.Wrong("_incomePerHour has to be above 0, on ruins too.");
}
