using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(74)]
[ProtoInclude(100)]
public class CompleteSubQuests : QuestCounter
{
}
