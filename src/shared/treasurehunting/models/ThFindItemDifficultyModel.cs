/*
 * Adds the item to find and its two counts to the inherited name; private setters leave filling
 * them to deserialization.
 */
using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Models;

[ProtoContract(316)]
[ProtoInclude(100)]
public class ThFindItemDifficultyModel : ThTargetDifficultyModel
{
    [ProtoMember(1)] public Item Target { get; private set; }
    [ProtoMember(2)] public int Amount { get; private set; }
    [ProtoMember(3)] public int HiddenAmount { get; private set; }
}
