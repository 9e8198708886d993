/*
 * Lets ThTargetTypeModel keep item and door targets in one array of difficulties.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(315)]
public abstract class ThTargetDifficultyModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
}
