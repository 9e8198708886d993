using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(327)]
[ProtoInclude(103)]
public class CompleteTh : QuestCounter
{
}
