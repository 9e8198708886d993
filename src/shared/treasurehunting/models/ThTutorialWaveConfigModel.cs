using Game.Protobuf;
using Shared.GameArea.Items;

namespace Shared.TreasureHunting.Models;

[ProtoContract(337)]
[ProtoInclude(100)]
public class ThTutorialWaveConfigModel : ThWaveConfigModel
{
    [ProtoMember(1)] private ItemAmount _guarantee;
}
