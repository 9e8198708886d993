using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Cats;

[ProtoContract(125)]
public class Skill
{
    [ProtoMember(1)] private UnitRef<Cat> _unitRef;
    [ProtoMember(2)] private SkillInfo _info;
    [ProtoMember(3)] private CatSkillLevelData _level;
    [ProtoMember(4)] public bool IsUnlocked { get; private set; }

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(175)]
    [ProtoInclude(153)]
    public class Upgrade : Command
    {
        [ProtoMember(1)] private long _unitId;
        [ProtoMember(2)] private CatSkillData _skillData;
    }
}
