using Game.Protobuf;
using Shared.Assets;
using Shared.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting.Models;

/// <summary>A kind of targets, with its difficulties from easy to hard.</summary>
[ProtoContract(314)]
public class ThTargetTypeModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThTargetType Type { get; private set; }
    [ProtoMember(3)] private ThTargetDifficultyModel[] _difficulties;
    [ProtoMember(4)] public TextId DescriptionId { get; private set; }
    [ProtoMember(5)] public SpriteRef Icon { get; private set; }

    /// <summary>An index beyond the hardest difficulty gives the hardest.</summary>
    public ThTargetDifficultyModel GetDifficulty(int index) => _difficulties.AtOrNearest(index);
}
