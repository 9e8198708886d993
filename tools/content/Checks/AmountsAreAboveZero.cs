using Shared.GameArea.Items;

namespace Moxa.Content.Checks;

/// <summary>A price or reward of 0 is a mistake, and a negative one would take what it should give.</summary>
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
