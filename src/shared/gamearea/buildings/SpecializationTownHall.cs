using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Buildings;

[ProtoContract(309)]
[ProtoInclude(106)]
public class SpecializationTownHall : Specialization
{
    [ProtoMember(1)] public bool HasReward { get; private set; }

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(310)]
    [ProtoInclude(235)]
    public class CollectDailyReward : Command
    {
    }
}
