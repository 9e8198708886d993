using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(308)]
[ProtoInclude(106)]
public class TownHallMetrics : BuildingUpgradeMetrics
{
    [ProtoMember(1)] private int _dailyPremiumReward;
    [ProtoMember(2)] private decimal _longTermCoinsRewardMultiplier;
    [ProtoMember(3)] private decimal _longTermMaterialsRewardMultiplier;
    [ProtoMember(4)] private decimal _longTermFoodRewardMultiplier;
    [ProtoMember(5)] private decimal _dailyCoinsRewardMultiplier;
    [ProtoMember(6)] private decimal _dailyFoodRewardMultiplier;
    [ProtoMember(7)] private decimal _dailyMaterialsRewardMultiplier;
}
