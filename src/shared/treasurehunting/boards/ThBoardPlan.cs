using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Models;

namespace Shared.TreasureHunting.Boards;

/// <summary>The input from which the board of a treasure hunt is generated.</summary>
/// <param name="Design">The design data, for the cats and the coins.</param>
/// <param name="GamesPlayed">The number of successful hunts so far. If it is 0, the board has a fixed layout.</param>
/// <param name="CatsInTown">The board may contain tokens of these cats, and of all cats with <see cref="OfferType.TH"/>.</param>
/// <param name="HasWarehouse">
/// Whether there is a warehouse. Without one, the player couldn't store the things that cats like, so the board contains no such things.
/// </param>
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
