/*
 * Holds the name, texts and icon of a cat race; it contains no gameplay numbers, and CatData.Race
 * refers to it.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.Models;

namespace Shared.GameArea.Cats;

[ProtoContract(117)]
public class CatRaceModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public TextId TitleID { get; private set; }
    [ProtoMember(3)] public TextId DescriptionID { get; private set; }
    [ProtoMember(4)] public SpriteRef Icon { get; private set; }
}
