using Game.Protobuf;
using Shared.GameArea.Cats;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(326)]
[ProtoInclude(104)]
public class UpgradeCatLevel : QuestCounter
{
    [ProtoMember(1)] public CatData Model { get; private set; }
    [ProtoMember(2)] public int Level { get; private set; }
}
