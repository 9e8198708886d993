using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea;

[ProtoContract(55)]
public class GameAreaTimer
{
    [ProtoReference] public GameAreaState GameArea { get; private set; }
    [ProtoMember(1)] private TimeSpan duration;
    [ProtoMember(2)] private DateTime startTime;
    [ProtoMember(3)] private TimeSpan elapsedTime;
    [ProtoMember(4)] private State state;
    [ProtoMember(5)] private long timerId;
    [ProtoMember(6)] private bool repeating;
    [ProtoMember(7)] private UnitRef<IGameAreaTimerHandler> _handler;

    [ProtoDeserialized]
    private void Deserialized()
    {
    }

    [ProtoContract(163)]
    [ProtoInclude(131)]
    public class Skip : Command
    {
        [ProtoMember(1)] private long _timerId;
    }

    public enum State : byte
    {
        None = 0,
        Active = 1,
        Completed = 2,
        Paused = 3,
    }
}
