using Game.Managers;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting;

/// <summary>The items of one board: the initial ones, those still on its tiles, and those that the cats have picked up.</summary>
public sealed class Backpack
{
    private readonly ItemArray _generatedItems = new();
    private readonly ItemArray _gatheredItems = new();
    private List<ItemInfo> _itemInfos = [];
    private bool _isDirty;

    public IReadOnlyItemArray GeneratedItems => _generatedItems;
    public IReadOnlyItemArray GatheredItems => _gatheredItems;

    /// <summary>The items that still lie on tiles. These objects belong to the map: taking items from one changes the map.</summary>
    public IReadOnlyList<ItemInfo> ItemInfos => _itemInfos;
    public bool HasNotGatheredResources => _itemInfos.Count > 0;

    public void Reset(ThDataProvider dataProvider)
    {
        _gatheredItems.Clear();
        _generatedItems.Clear();
        _itemInfos = [.. dataProvider.Map.ItemInfos];
        _generatedItems.Merge(_itemInfos.Select(info => new ItemAmount(info.Item, info.InitialAmount)));
    }

    /// <summary>Picks up a share of what lies on a tile, rounded up.</summary>
    public ItemAmount? TryAddItem(Tile tile, int percentage)
    {
        if (Find(tile) is not { } info) return null;
        var taken = new ItemAmount(info.Item, info.Get(percentage));
        if (info.IsEmpty) _itemInfos.Remove(info);
        if (taken.Amount <= 0) return null;
        _gatheredItems.Merge(taken);
        _isDirty = true;
        return taken;
    }

    /// <returns>What was in the chest.</returns>
    public IReadOnlyList<ItemAmount> TryAddChest(ThTargetInfo target)
    {
        if (target.ChestContent is not { } content) return [];
        _gatheredItems.SafeMerge(content);
        _isDirty = true;
        return content;
    }

    /// <param name="item">The only item whose amount may grow; null for any.</param>
    public void TryIncreaseAmount(Tile tile, int percentage, Item? item)
    {
        if (Find(tile) is { } info && (item is null || item == info.Item)) info.Add(percentage);
    }

    /// <summary>What still lies on a tile.</summary>
    public ItemAmount? GetItem(Tile tile) => Find(tile) is { } info ? new(info.Item, info.ActualAmount) : null;

    /// <summary>The tokens of the week from the whole dungeon run, this room included.</summary>
    public ItemAmount GetTokensForDungeon()
    {
        var dungeon = GameManager.GameArea.ThDungeon;
        var token = dungeon.CurrentToken;
        return new(token, dungeon.GatheredResources.GetAmount(token) + _gatheredItems.GetAmount(token));
    }

    /// <summary>Whether something was picked up since the last call.</summary>
    public bool IsDirty()
    {
        var wasDirty = _isDirty;
        _isDirty = false;
        return wasDirty;
    }

    private ItemInfo? Find(Tile tile)
    {
        foreach (var info in _itemInfos) if (info.Index == tile.Index) return info;
        return null;
    }
}
