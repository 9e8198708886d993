/*
 * Gives mods a common named base; TileInfo.SetMod acts only on those that also implement
 * IObstacle.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

[ProtoContract(317)]
public abstract class ThModModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
}
