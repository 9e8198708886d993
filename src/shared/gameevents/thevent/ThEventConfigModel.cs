using Game.Protobuf;
using Shared.Models;
using Shared.Requirements;

namespace Shared.GameEvents.ThEvent;

[ProtoContract(363)]
public class ThEventConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public Requirement UnlockRequirement { get; private set; }
    [ProtoMember(3)] public ThEventModel[] _eventModels { get; private set; }
}
