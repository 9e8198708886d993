/*
 * Describes a building by its shared item data, its size and what may be done with it. The levels
 * aren't stored in a list here: both lookups walk the links from InitialState, so it must be set
 * before either is called.
 */
using Game.Protobuf;
using Shared.Assets;

namespace Shared.GameArea.Items;

/// <summary>A kind of building or decoration. Its levels are a chain that starts at <see cref="InitialState"/>.</summary>
[ProtoContract(87)]
public class BuildingItem : Item
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; set; }
    [ProtoMember(3)] public TextId DescriptionID { get; set; }
    [ProtoMember(4)] public TextId DescriptionUpgradeID { get; set; }
    [ProtoMember(5)] public SpriteRef Icon { get; set; }
    [ProtoMember(6)] public int MaxInventoryAmount { get; set; }
    [ProtoMember(7)] public bool CanSell { get; set; }
    [ProtoMember(8)] public ItemAmount? SellPrice { get; set; }
    [ProtoMember(9)] public ItemCategory ItemCategory { get; set; }
    [ProtoMember(10)] public int SizeX { get; set; }
    [ProtoMember(11)] public int SizeY { get; set; }
    [ProtoMember(12)] public bool IsMovable { get; set; }
    [ProtoMember(13)] public bool IsRotatable { get; set; }
    [ProtoMember(14)] public bool IsRemovable { get; set; }
    [ProtoMember(15)] public bool IsStorable { get; set; }
    [ProtoMember(16)] public BuildingUpgradeData InitialState { get; set; }
    [ProtoMember(17)] public Item? ResourceItem { get; set; }
    [ProtoMember(18)] public AssetRef Prefab { get; set; }

    private BuildingUpgradeData? _lastUpgrade;

    /// <summary>
    /// Walks the chain on the first call and keeps the result. Later changes to the links aren't
    /// noticed.
    /// </summary>
    public BuildingUpgradeData GetLastUpgrade() => _lastUpgrade ??= InitialState.Chain().Last();

    /// <summary>
    /// Compares the stored Level, not the position in the chain: with levels 1, 2 and 4, asking for
    /// 3 gives null. If two entries have the same level, the earlier one wins.
    /// </summary>
    public BuildingUpgradeData? GetUpgradeForLevel(int level) =>
        InitialState.Chain().FirstOrDefault(upgrade => upgrade.Level == level);

    public override string ToString() => this.ToDebugString();
}
