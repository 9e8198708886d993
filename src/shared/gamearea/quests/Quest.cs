using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea.Quests.Counters;

namespace Shared.GameArea.Quests;

[ProtoContract(65)]
[ProtoInclude(101)]
public class Quest : GameAreaUnit
{
    [ProtoMember(1)] public QuestData Data { get; private set; }
    [ProtoMember(2)] private long _value;
    [ProtoMember(3)] private QuestState _state;
    [ProtoMember(4)] private int _iteration;
    [ProtoMember(5)] private GameAreaTimer _timer;
    [ProtoMember(6)] public QuestCounter Counter { get; private set; }

    public bool IsCollected => _state == QuestState.Collected;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(164)]
    [ProtoInclude(300)]
    public class Collect : Command
    {
        [ProtoMember(1)] private long _questId;
    }

    [ProtoContract(333)]
    [ProtoInclude(1004)]
    public class DebugComplete : Command, IDebugCommand
    {
        [ProtoMember(1)] private long _questId;
    }
}
