using Game.Protobuf;
using Shared.GameArea.Collections;

namespace Shared.GameArea.Buildings;

[ProtoContract(216)]
[ProtoInclude(105)]
public class SpecializationMuseum : Specialization
{
    [ProtoMember(1)] private List<Collection> _collections = [];

    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
