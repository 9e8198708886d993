using Game.Protobuf;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Models;
using Shared.Requirements;

namespace Shared.TreasureHunting.Models.Dungeon;

[ProtoContract(352)]
public class DungeonConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThWaveConfigModel StartWave { get; private set; }
    [ProtoMember(4)] private TimeSpan _trialDuration;
    [ProtoMember(5)] private Item _trialToken;
    [ProtoMember(6)] public int Energy { get; private set; }
    [ProtoMember(7)] public int StartCostEnergy { get; private set; }
    [ProtoMember(8)] private int[] _freeCharges;
    [ProtoMember(9)] private int[] _chargeCost;
    [ProtoMember(10)] private Item[] _tokensQueue;
    [ProtoMember(11)] public int MaxModsPerWave { get; private set; }
    [ProtoMember(12)] public int MaxTargetsPerWave { get; private set; }
    [ProtoMember(13)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(14)] public int RestoreEnergyThreshold { get; private set; }
    [ProtoMember(15)] public int TileEnergy { get; private set; }
    [ProtoMember(16)] public int ModEnergy { get; private set; }
    [ProtoMember(17)] public ThTargetTypeModel TargetModel { get; private set; }
    [ProtoMember(18)] public ThModTypeModel ModModel { get; private set; }
    [ProtoMember(19)] private Reward[] _goldChestRewards;
    [ProtoMember(20)] public int GoldChestRepeatIndex { get; private set; }
    [ProtoMember(21)] public int TotalLevelsForEmptyChests { get; private set; }
    [ProtoMember(22)] public int TotalEmptyChests { get; private set; }
    [ProtoMember(23)] public int EmptyChestsPerLevel { get; private set; }
}
