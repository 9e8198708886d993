/*
 * Links a CatClassType with the title, description and icon that present it. Cats refer to it
 * through CatData.ClassModel, so several can share one entry.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(346)]
public class CatClassModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleId { get; private set; }
    [ProtoMember(3)] public TextId DescriptionId { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
    [ProtoMember(5)] public CatClassType Type { get; private set; }
}
