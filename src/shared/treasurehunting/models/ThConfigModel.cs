using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(322)]
public class ThConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThWaveConfigModel StartWave { get; private set; }
    [ProtoMember(3)] public ThWaveConfigModel BaseWave { get; private set; }
    [ProtoMember(4)] public ThLevelConfigModel StartLevel { get; private set; }
    [ProtoMember(5)] public int MaxTargetsPerWave { get; private set; }
    [ProtoMember(6)] public int MaxModsPerWave { get; private set; }
    [ProtoMember(7)] public int HardEnergyThreshold { get; private set; }
    [ProtoMember(8)] public int EasyEnergyThreshold { get; private set; }
    [ProtoMember(9)] public string TitleIdPrefix { get; private set; }
    [ProtoMember(10)] public int MinTitleIdPostfix { get; private set; }
    [ProtoMember(11)] public int MaxTitleIdPostfix { get; private set; }
}
