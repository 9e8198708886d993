using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(313)]
public class ThWaveConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThWaveConfigModel Next { get; set; }
    [ProtoMember(3)] public int Index { get; private set; }
    [ProtoMember(4)] public int ModTypeOrder { get; private set; }
    [ProtoMember(5)] public int ModDifficulty { get; private set; }
    [ProtoMember(6)] public int TargetTypeOrder { get; private set; }
    [ProtoMember(7)] public int TargetDifficulty { get; private set; }
    [ProtoMember(8)] public int GroupSize { get; private set; }
    [ProtoMember(9)] public ThMapConfigModel MapConfig { get; private set; }
}
