using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.GameArea;

[ProtoContract(60)]
public class PlayerLevelData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Level { get; set; }
    [ProtoMember(3)] public int CumulativeExperience { get; set; }
    [ProtoMember(4)] public Reward Reward { get; set; }
}
