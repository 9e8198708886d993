using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.GameArea.Buildings;

[ProtoContract(140)]
[ProtoInclude(101)]
public class SpecializationExtraction : Specialization
{
    [ProtoMember(1)] private long _storage;
    [ProtoMember(2)] private DateTime _startProductionTime;
    [ProtoMember(3)] private long _bonusIncomePerHour;

    [ProtoDeserialized]
    private void Initialize()
    {
    }

    [ProtoContract(185)]
    [ProtoInclude(206)]
    public class Collect : Command
    {
        [ProtoMember(1)] private long _buildingId;
    }
}
