using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.GameEvents.ThEvent;

[ProtoContract(365)]
public class ThEventModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public DateTime StartTime { get; private set; }
    [ProtoMember(3)] public DateTime FinishTime { get; private set; }
    [ProtoMember(4)] private Reward[] _chestRewards;
    [ProtoMember(5)] public Item IntermediateChest { get; private set; }
    [ProtoMember(6)] public Item FinalChest { get; private set; }
    [ProtoMember(7)] public int[] _gamesBetweenChests { get; set; }
}
