using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Models;

/// <summary>A treasure hunt of the tutorial. It is repeated until it is successful.</summary>
[ProtoContract(337)]
[ProtoInclude(100)]
public class ThTutorialWaveConfigModel : ThWaveConfigModel
{
    [ProtoMember(1)] private ItemAmount? _guarantee;

    /// <summary>The item that always lies on the tile of a target.</summary>
    public ItemAmount Guarantee => _guarantee?.Clone() ?? ItemAmount.None;
}
