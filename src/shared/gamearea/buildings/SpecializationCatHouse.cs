using Game.Protobuf;

namespace Shared.GameArea.Buildings;

[ProtoContract(139)]
[ProtoInclude(100)]
public class SpecializationCatHouse : Specialization
{
    [ProtoDeserialized]
    private void Initialize()
    {
    }
}
