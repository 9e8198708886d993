using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Cats;

[ProtoContract(124)]
public class Level
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private CatLevelData _current;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(174)]
    [ProtoInclude(152)]
    public class Upgrade : Command
    {
        [ProtoMember(1)] private long _unitId;
    }
}
