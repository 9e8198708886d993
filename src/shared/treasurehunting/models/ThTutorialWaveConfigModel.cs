using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Models;

/// <summary>A hunt that teaches something. It comes again until it goes well.</summary>
[ProtoContract(337)]
[ProtoInclude(100)]
public class ThTutorialWaveConfigModel : ThWaveConfigModel
{
    [ProtoMember(1)] private ItemAmount? _guarantee;

    /// <summary>The item that is guaranteed to lie with a target.</summary>
    public ItemAmount Guarantee => _guarantee?.Clone() ?? ItemAmount.None;
}
