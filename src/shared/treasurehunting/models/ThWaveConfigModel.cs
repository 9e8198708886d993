using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>
/// The settings of one treasure hunt, or of one map of the dungeon. An order is an index into the kinds of targets or obstacles that were
/// picked for the level, and a difficulty is an index into the difficulties of that kind.
/// </summary>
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

    /// <summary>The number of cats for which the hunt's energy is calculated.</summary>
    [ProtoMember(8)] public int GroupSize { get; private set; }
    [ProtoMember(9)] public ThMapConfigModel MapConfig { get; private set; }
}
