/*
 * Forms one link of a building's level chain, where Next points to the following level and is null
 * at the last one. BuildingItem starts at its first link and uses Chain to find a level or the
 * end.
 */
using Game.Protobuf;
using Shared.GameArea.Buildings;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Items;

/// <summary>One level of a building: its price, its requirements, how long it takes to build, and its reward.</summary>
[ProtoContract(88)]
public class BuildingUpgradeData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public string ModelName { get; private set; }
    [ProtoMember(3)] public string ConstructionModelName { get; private set; }
    [ProtoMember(4)] private ItemArray? _price;
    [ProtoMember(5)] public Reward? Reward { get; private set; }
    [ProtoMember(6)] public int ConstructionDuration { get; set; }
    [ProtoMember(7)] private Requirement[]? _requirements;
    [ProtoMember(8)] public BuildingUpgradeData? Next { get; private set; }
    [ProtoMember(9)] public int Level { get; private set; }
    [ProtoMember(10)] public BuildingUpgradeMetrics? Metrics { get; private set; }

    /// <summary>
    /// A read-only view of the same array, not a copy. Null stays null, so callers must handle a
    /// level without a price.
    /// </summary>
    public IReadOnlyItemArray? Price => _price;
    public IReadOnlyList<Requirement>? Requirements => _requirements;

    /// <summary>This level and all that follow.</summary>
    public IEnumerable<BuildingUpgradeData> Chain()
    {
        // Yields this level first, so the result is never empty. Called on level 2 of 3, it gives
        // 2 and 3. The links must not form a loop, or the walk wouldn't end.
        for (var upgrade = this; upgrade is not null; upgrade = upgrade.Next) yield return upgrade;
    }
}
