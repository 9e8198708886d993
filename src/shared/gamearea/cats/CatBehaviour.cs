using Game.Protobuf;

namespace Shared.GameArea.Cats;

[ProtoContract(110)]
public class CatBehaviour
{
    [ProtoMember(1)] private CatData _data;
    [ProtoMember(2)] private int _randomSeed;
    [ProtoMember(3)] private List<CurrentBehaviour> _behaviours;
    [ProtoMember(4)] private bool _allowUpdateWeight = true;
}
