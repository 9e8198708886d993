/*
 * Groups the actions available to a cat; CatBehaviour averages entries that repeat an action.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(111)]
public class CatBehaviourData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public CatActionData[] Actions { get; set; }
}
