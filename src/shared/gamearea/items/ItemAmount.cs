/*
 * Pairs an item with a number and serves as the entry type of ItemArray. Equality and hashing go
 * by the identity of the item, while sorting goes by its name. ItemArray relies on both: exact
 * searches and removals use Equals, and Sort uses CompareTo.
 */
using System.Runtime.CompilerServices;
using Game.Protobuf;
using Shared.Utilities;

namespace Shared.GameArea.Items;

/// <summary>An item and its amount. Immutable: all calculations return a new object.</summary>
[ProtoContract(95)]
public sealed class ItemAmount : IEquatable<ItemAmount>, IComparable<ItemAmount>
{
    public static ItemAmount None { get; } = new();

    [ProtoMember(1)] public Item? Item { get; private set; }
    [ProtoMember(2)] public long Amount { get; private set; }

    public ItemAmount()
    {
    }

    public ItemAmount(Item? item, long amount)
    {
        Item = item;
        Amount = amount;
    }

    public ItemAmount Clone() => new(Item, Amount);
    public ItemAmount Select(long amount) => new(Item, amount);
    public ItemAmount Add(long amount) => new(Item, Amount + amount);
    /// <summary>
    /// There is no lower limit: 3 minus 5 gives -2. ItemArray.RemoveAmount therefore compares the
    /// amounts before it subtracts.
    /// </summary>
    public ItemAmount Subtract(long amount) => new(Item, Amount - amount);

    public ItemAmount Multiply(decimal multiplier) =>
        new(Item, MathExtension.MultiplyAndRound(Amount, (double)multiplier, 1000));

    /// <summary>Multiplies the amount. The result is at least <paramref name="minValue"/>, but zero stays zero.</summary>
    public ItemAmount MultiplyWithMin(decimal multiplier, long minValue) =>
        Amount == 0 ? Clone() : new(Item, Math.Max(minValue, Multiply(multiplier).Amount));

    public bool Equals(ItemAmount? other) => other is not null && Item == other.Item && Amount == other.Amount;
    public override bool Equals(object? obj) => obj is ItemAmount other && Equals(other);
    /// <summary>
    /// Uses the identity of the item because Equals compares references. Both must change together,
    /// or equal amounts could get different hashes.
    /// </summary>
    public override int GetHashCode() => Item is null ? 0 : RuntimeHelpers.GetHashCode(Item) ^ Amount.GetHashCode();

    public int CompareTo(ItemAmount? other)
    {
        if (other is null) return 1;
        // Amounts matter only within the same item: "Coins" with 9 comes after "Coins" with 5, but
        // before "Food" with 1. Ordinal comparison keeps the order independent of the machine's
        // language.
        return Item == other.Item ? Amount.CompareTo(other.Amount) : string.CompareOrdinal(Item?.Name, other.Item?.Name);
    }

    public override string ToString() => $"{Item?.Name ?? "null"}: {Amount}";
}
