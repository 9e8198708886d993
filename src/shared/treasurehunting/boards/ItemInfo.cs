using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Boards;

/// <summary>An item on a tile, which the team can take.</summary>
public sealed class ItemInfo(int index, Item item, long amount)
{
    public int Index { get; } = index;
    public Item Item { get; } = item;
    public long InitialAmount { get; } = amount;
    public long ActualAmount { get; private set; } = amount;
    public bool IsEmpty => ActualAmount <= 0;

    /// <summary>Takes a part of the remaining amount, rounded up.</summary>
    public long Get(int percentage)
    {
        var taken = Math.Min(ActualAmount, Part(percentage));
        ActualAmount -= taken;
        return taken;
    }

    public void Add(int percentage) => ActualAmount += Part(percentage);

    private long Part(int percentage) => (long)Math.Ceiling(ActualAmount * percentage / 100.0);
}
