using Game.Protobuf;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(324)]
[ProtoInclude(101)]
public class CompleteMinigame : QuestCounter
{
}
