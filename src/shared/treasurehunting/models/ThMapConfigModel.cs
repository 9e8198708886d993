/*
 * Holds a board's width and height and, as a separate setting that isn't computed from them, its
 * amount of tiles.
 */
using Game.Protobuf;
using Shared.Models;

namespace Shared.TreasureHunting.Models;

/// <summary>The size of a board.</summary>
[ProtoContract(312)]
public class ThMapConfigModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public int TilesAmount { get; private set; }
    [ProtoMember(3)] public int BoardWidth { get; private set; }
    [ProtoMember(4)] public int BoardHeight { get; private set; }
}
