using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Models;

namespace Shared.GameArea;

[ProtoContract(224)]
public class UnlockData : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public BuildingUpgradeData FeatureSource { get; private set; }
    [ProtoMember(3)] public SpriteRef Icon { get; private set; }
    [ProtoMember(4)] public TextId DescriptionId { get; private set; }
}
