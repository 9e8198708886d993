using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.Utilities;

namespace Shared.GameEvents.ThEvent;

[ProtoContract(366)]
public class ThEventManager
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private GameAreaTimer _timer;
    [ProtoMember(2)] private State _state;
    [ProtoMember(3)] private ThEventModel _currentEvent;
    [ProtoMember(4)] private int _startEventIndex;
    [ProtoMember(5)] private bool[] _rewardsCollected;
    [ProtoMember(6)] private Rand _rand;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(367)]
    [ProtoInclude(560)]
    public class Collect : Command
    {
        [ProtoMember(1)] private int _chestIndex;
    }

    public enum State
    {
        None = 0,
        Waiting = 1,
        Started = 2,
    }
}
