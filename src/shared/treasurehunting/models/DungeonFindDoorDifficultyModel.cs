using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.TreasureHunting.Models;

/// <summary>The targets on a map of the dungeon: a door to find, and chests.</summary>
[ProtoContract(347)]
[ProtoInclude(101)]
public class DungeonFindDoorDifficultyModel : ThTargetDifficultyModel
{
    /// <summary>The door.</summary>
    [ProtoMember(1)] public Item Target { get; private set; }
    [ProtoMember(2)] public bool IsHidden { get; private set; }
    [ProtoMember(3)] private DungeonChestModel[]? _chestsModels;
    [ProtoMember(4)] private int[]? _chestsAmounts;
    [ProtoMember(5)] private int[]? _chestsHiddenAmounts;

    /// <summary>The chests, combined from the parallel lists in the design data.</summary>
    public DungeonChest[] Chests =>
        [.. (_chestsModels ?? []).Select((model, i) => new DungeonChest(model, _chestsAmounts![i], _chestsHiddenAmounts![i]))];
}
