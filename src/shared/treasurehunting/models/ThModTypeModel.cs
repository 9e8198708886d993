using Game.Protobuf;
using Shared.Models;
using Shared.Utilities;

namespace Shared.TreasureHunting.Models;

/// <summary>A kind of obstacles, with its difficulties from easy to hard.</summary>
[ProtoContract(323)]
public class ThModTypeModel : Model
{
    [ProtoMember(1)] public string Name { get; set; }
    [ProtoMember(2)] public ThModType Type { get; private set; }
    [ProtoMember(3)] private ThModDifficultyModel[] _difficulties;

    /// <summary>An index beyond the hardest difficulty gives the hardest.</summary>
    public ThModDifficultyModel GetDifficulty(int index) => _difficulties.AtOrNearest(index);
}
