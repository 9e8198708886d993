using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;

namespace Shared.GameArea;

/// <summary>A level of the player.</summary>
[ProtoContract(60)]
public class PlayerLevelData : Model, IComparable<PlayerLevelData>
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Level { get; set; }

    /// <summary>The total experience that a player needs for this level.</summary>
    [ProtoMember(3)] public int CumulativeExperience { get; set; }
    [ProtoMember(4)] public Reward? Reward { get; set; }

    public int CompareTo(PlayerLevelData? other) => other is null ? 1 : Level.CompareTo(other.Level);

    public override string ToString() => $"'{Name}': {Level} < {CumulativeExperience} [{Reward}]";
}
