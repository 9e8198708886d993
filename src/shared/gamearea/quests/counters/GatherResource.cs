using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(329)]
[ProtoInclude(106)]
public class GatherResource : QuestCounter
{
    [ProtoMember(1)] public ItemCategory ItemCategory { get; private set; }
}
