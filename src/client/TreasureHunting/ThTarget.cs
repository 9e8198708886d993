using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting;

/// <summary>One kind of thing to find on a board, with the parts of it that are still hidden.</summary>
public sealed class ThTarget
{
    private readonly List<ThTargetInfo> _parts;
    private bool _isDirty = true;

    /// <param name="targetInfos">At least one, all of the same item.</param>
    public ThTarget(IEnumerable<ThTargetInfo> targetInfos)
    {
        _parts = [.. targetInfos];
        (Item, IsRequired, Count) = (_parts[0].Item, _parts[0].IsRequired, _parts.Count);
    }

    public Item Item { get; }

    /// <summary>Whether the player has to find this target to win. Chests aren't required.</summary>
    public bool IsRequired { get; }
    public int Count { get; }
    public int Found => Count - _parts.Count;
    public bool Collected => Found == Count;

    /// <summary>The hidden part on a tile.</summary>
    public ThTargetInfo? TryGet(int index) => _parts.Find(part => part.Index == index);

    /// <summary>Counts the hidden part on a tile as found.</summary>
    public ThTargetInfo? TryAdd(int index)
    {
        if (TryGet(index) is not { } part) return null;
        _parts.Remove(part);
        _isDirty = true;
        return part;
    }

    /// <summary>Whether a part was found since the last call. Also true for the first call.</summary>
    public bool IsDirty()
    {
        var wasDirty = _isDirty;
        _isDirty = false;
        return wasDirty;
    }
}
