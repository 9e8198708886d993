/*
 * Remembers where one cat is and what it is doing; LocalState saves these records as a list and,
 * after loading, indexes them by Unit, so changing Unit later would leave that index stale.
 */
using Game.Protobuf;
using Shared.GameArea;
using Shared.GameArea.Cats;

namespace Shared.Models;

[ProtoContract(40)]
public class CatLocalState
{
    [ProtoMember(1)] public UnitRef<Cat> Unit { get; set; }
    [ProtoMember(2)] public CatPosition Position { get; set; }
    [ProtoMember(3)] public CatRotation Rotation { get; set; }
    [ProtoMember(4)] public int CurrentActionIndex { get; set; }
    [ProtoMember(5)] public long InteractiveObjectId { get; set; }
    [ProtoMember(6)] public int BehaviourIndex { get; set; }
    [ProtoMember(7)] public int PathIndex { get; set; }
    [ProtoMember(8)] public bool IsHome { get; set; }
    [ProtoMember(9)] public CatBehaviour Behaviour { get; set; }
}
