using Game.Protobuf;
using Shared.GameArea.Area;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(335)]
[ProtoInclude(113)]
public class UnlockExpansion : QuestCounter
{
    [ProtoMember(1)] public ExpansionData Model { get; private set; }
}
