using Game.Protobuf;
using Shared.GameArea.Cats;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(334)]
[ProtoInclude(110)]
public class UpgradeBestCatLevel : QuestCounter
{
    [ProtoMember(1)] public CatData Model { get; private set; }
}
