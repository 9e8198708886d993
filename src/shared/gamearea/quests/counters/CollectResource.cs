using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(336)]
[ProtoInclude(107)]
public class CollectResource : QuestCounter
{
    [ProtoMember(1)] public Item Model { get; private set; }
    [ProtoMember(2)] private bool _activated;
}
