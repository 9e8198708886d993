using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Shared.GameArea.WorldMap;

[ProtoContract(237)]
[ProtoInclude(145)]
public class AreaReward : GameAreaUnit
{
    [ProtoMember(1)] public CatPosition Position { get; private set; }
    [ProtoMember(2)] public ItemArray Items { get; private set; }
    [ProtoMember(3)] private GameAreaTimer _timer;

    [ProtoContract(240)]
    [ProtoInclude(157)]
    public class Collect : Command
    {
        [ProtoMember(1)] private long _rewardId;
    }
}
