/*
 * Describes one step of skill progress, chained through Next from CatRarityData.StartSkillLevel
 * until Next is null.
 */
using Game.Protobuf;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameArea.Cats;

[ProtoContract(120)]
public class CatSkillLevelData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int Level { get; private set; }
    [ProtoMember(3)] public CatSkillLevelData? Next { get; private set; }
    /// <summary>
    /// A bare number: unlike CatLevelData.Cost, it doesn't say which item is paid.
    /// </summary>
    [ProtoMember(4)] public int CostAmount { get; private set; }
    [ProtoMember(5)] public Requirement[]? Requirements { get; private set; }
    [ProtoMember(6)] public Reward? Reward { get; private set; }
}
