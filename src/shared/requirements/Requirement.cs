using Game.Protobuf;
using Shared.Models;

namespace Shared.Requirements;

[ProtoContract(22)]
public abstract class Requirement : Model
{
    [ProtoMember(1)] public string Name { get; set; }
}
