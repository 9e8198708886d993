using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(330)]
[ProtoInclude(114)]
public class ViewAdvertise : QuestCounter
{
}
