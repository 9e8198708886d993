using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.GameArea.Quests.Counters;

[ProtoContract(331)]
[ProtoInclude(108)]
public class SpentResource : QuestCounter
{
    [ProtoMember(1)] public Item Model { get; private set; }
    [ProtoMember(2)] private bool _activated;
}
