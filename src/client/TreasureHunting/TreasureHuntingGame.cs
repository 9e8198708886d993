using Game.Managers;
using Game.TreasureHunting.Abilities;

namespace Game.TreasureHunting;

/// <summary>Runs one board game at a time, a hunt or a dungeon room, from its start command to its finish command.</summary>
public sealed class TreasureHuntingGame : ManagerBase
{
    public TreasureHuntingGame() => ThTargets = new(TileMap, DataProvider);

    public ThDataProvider DataProvider { get; } = new();
    public CatsGroupEnergy Energy { get; } = new();
    public Backpack Backpack { get; } = new();
    public TileMap TileMap { get; } = new();
    public ThTargets ThTargets { get; }
    public ThAbilities Abilities { get; } = new();
    public bool IsGameStarted { get; private set; }

    public void SelectAbility(Ability? ability) => Abilities.Activate(ability);
    public bool TryStartClearing(Tile tile) => Energy.CanSpend(tile.RequiredEnergy);
    public bool TryStartClearingWithModificator(Tile tile) => Energy.CanSpend(tile.ReducedRequiredEnergy);
    public void LeaveGame(bool immediately) => FinishGame();
    public void FinishGame() => IsGameStarted = false;
    public void ShowAdvertising() => FinishGame();
}
