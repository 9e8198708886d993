using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>The settings of treasure hunting.</summary>
[ProtoContract(322)]
public class ThConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }

    /// <summary>The first wave of a new player.</summary>
    [ProtoMember(2)] public ThWaveConfigModel StartWave { get; private set; }

    /// <summary>The wave with which every later level begins. The waves after it lead back to it.</summary>
    [ProtoMember(3)] public ThWaveConfigModel BaseWave { get; private set; }
    [ProtoMember(4)] public ThLevelConfigModel StartLevel { get; private set; }

    /// <summary>The number of kinds of targets that are picked each time the waves start again.</summary>
    [ProtoMember(5)] public int MaxTargetsPerWave { get; private set; }
    [ProtoMember(6)] public int MaxModsPerWave { get; private set; }

    /// <summary>A hunt counts as hard if it takes at least this percentage of the expected energy.</summary>
    [ProtoMember(7)] public int HardEnergyThreshold { get; private set; }
    [ProtoMember(8)] public int EasyEnergyThreshold { get; private set; }
    [ProtoMember(9)] public string TitleIdPrefix { get; private set; }
    [ProtoMember(10)] public int MinTitleIdPostfix { get; private set; }
    [ProtoMember(11)] public int MaxTitleIdPostfix { get; private set; }
}
