using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models.Dungeon;

namespace Shared.TreasureHunting.Models;

/// <summary>A door to find, and chests along the way.</summary>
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

    /// <summary>Combines the design data's parallel lists.</summary>
    public DungeonChest[] Chests =>
        [.. (_chestsModels ?? []).Select((model, i) => new DungeonChest(model, _chestsAmounts![i], _chestsHiddenAmounts![i]))];
}
