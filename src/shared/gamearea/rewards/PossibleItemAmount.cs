using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.Utilities;

namespace Shared.GameArea.Rewards;

/// <summary>An item with a minimum and a maximum amount.</summary>
[ProtoContract(234)]
public class PossibleItemAmount
{
    [ProtoMember(1)] public Item? Item { get; private set; }
    [ProtoMember(2)] public int MinAmount { get; private set; }
    [ProtoMember(3)] public int MaxAmount { get; private set; }

    public PossibleItemAmount()
    {
    }

    public PossibleItemAmount(Item? item, int min, int max)
    {
        Item = item;
        MinAmount = min;
        MaxAmount = max;
    }

    /// <summary>Returns the range that covers both this range and the other one.</summary>
    public PossibleItemAmount Merge(PossibleItemAmount other) =>
        new(Item, Math.Min(MinAmount, other.MinAmount), Math.Max(MaxAmount, other.MaxAmount));

    /// <summary>Returns the sum of both ranges.</summary>
    public PossibleItemAmount Add(PossibleItemAmount other) =>
        new(Item, MinAmount + other.MinAmount, MaxAmount + other.MaxAmount);

    public PossibleItemAmount Multiply(decimal multiplier) =>
        new(Item, Scale(MinAmount, multiplier), Scale(MaxAmount, multiplier));

    private static int Scale(int bound, decimal multiplier) => MathExtension.MultiplyAndRound(bound, (double)multiplier, 1000);
}
