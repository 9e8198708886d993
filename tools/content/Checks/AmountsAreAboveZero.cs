using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>A price or a gift of nothing is a slip, and one of less than nothing would work backwards.</summary>
public sealed class AmountsAreAboveZero : ICheck
{
    public IEnumerable<Problem> Find(Contents contents) =>
        from record in contents.Design.Records
        from leaf in record.Leaves()
        where leaf.Owner == typeof(ItemAmount) && leaf.IsReference
        let amount = (long?)leaf.Value.Parent!.Parent![nameof(ItemAmount.Amount)] ?? 0
        where amount < 1
        select record.Wrong($"the amount of {leaf.Value} has to be above 0, and it is {amount}.");
}
