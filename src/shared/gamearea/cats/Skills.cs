using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(126)]
public class Skills
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private List<Skill> _skills = [];

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
