using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Collections;

[ProtoContract(102)]
[ProtoInclude(144)]
public class Collection : GameAreaUnit
{
    [ProtoMember(1)] public CollectionData Data { get; private set; }
    [ProtoMember(2)] public bool IsRewarded { get; private set; }

    [ProtoContract(167)]
    [ProtoInclude(351)]
    public class Collect : Command
    {
        [ProtoMember(1)] private long _unitId;
    }
}
