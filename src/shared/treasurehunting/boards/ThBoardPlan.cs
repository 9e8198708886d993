using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>All that the board of a treasure hunt is made from.</summary>
/// <param name="Design">Knows the cats and the coins.</param>
/// <param name="GamesPlayed">The first board of all is laid out by hand.</param>
/// <param name="CatsInTown">Their tokens may turn up whatever else is offered.</param>
/// <param name="HasWarehouse">Without one, nobody could keep the things that cats like.</param>
public sealed record ThBoardPlan(
    GameAreaData Design, long Seed, ThLevelConfigModel Level, ThWaveConfigModel Wave, ThModTypeModel ModType, ThTargetTypeModel TargetType,
    int GamesPlayed, IReadOnlyCollection<CatData> CatsInTown, bool HasWarehouse)
    : BoardPlan(Seed, Wave, ModType, TargetType)
{
    private static readonly DeterministicLevel _firstBoard = new(7, [0, 4]);

    public override ILevelEnergyInfoProvider LevelEnergyInfo => Level;
    public override DeterministicLevel? DeterministicLevel => GetDeterministicLevel(GamesPlayed);
    public override Map Generate() => new ThGenerator(this).Generate();
    public override string Name => $"level {Level.Name}, {base.Name}";

    public static DeterministicLevel? GetDeterministicLevel(int gamesPlayed) => gamesPlayed == 0 ? _firstBoard : null;
}
