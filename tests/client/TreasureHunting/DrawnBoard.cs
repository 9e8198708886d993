using Game.TreasureHunting;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Util;

namespace ClientTests;

/// <summary>
/// A board from a drawing, with '/' between its rows. S is the start, # a closed tile, . a cell without a tile, T a target, C a chest, 1 to
/// 9 are 10 to 90 coins, b is a part of the booster, o an obstacle, X a resistant obstacle, and Y a target under a resistant obstacle. A
/// tile costs 2 energy to dig, and 4 more if it has an obstacle.
/// </summary>
internal sealed record DrawnBoard(string Drawing) : ILevelEnergyInfoProvider
{
    public int TileEnergy => 2;
    public int ModEnergy => 4;

    public TreasureHuntingTileSet TileSet { get; init; }
    public ThBoosterType Booster { get; init; } = ThBoosterType.Booster2T1;

    /// <summary>A cat for which a simple obstacle costs only half of the additional energy.</summary>
    public CatData? DemandedCat { get; init; }

    public Item Coins { get; init; } = new CurrencyItem { Name = "Coins", ItemCategory = ItemCategory.Currency };
    public Item Target { get; init; } = new CurrencyItem { Name = "Moon", ItemCategory = ItemCategory.ExpansionUnlock };
    public Item Chest { get; init; } = new CurrencyItem { Name = "Chest", ItemCategory = ItemCategory.Chest };

    /// <summary>The board of a running game as it is now: _ cleared, r reserved, m marked, o and X obstacles, # closed.</summary>
    public static string Picture(TreasureHuntingGame game) => string.Join('/', game.DataProvider.Map.TileInfos
        .Select(info => game.TileMap.GetTile(info.Index) switch
        {
            null => '.',
            { IsCleared: true } => '_',
            { IsReserved: true } => 'r',
            var tile when tile.Object.InChildren<BoardEffect>() is not null => 'm',
            { HasResistantObstacle: true } => 'X',
            { HasObstacle: true } => 'o',
            _ => '#',
        })
        .Chunk(game.DataProvider.Map.Width).Select(row => new string(row)));

    /// <summary>Creates the tiles and their data without a scene.</summary>
    public (TileMap Tiles, ThDataProvider Data) LayOut()
    {
        Luck.Seed(TestTown.DefaultSeed);
        var data = new ThDataProvider();
        data.Set(ThGameMode.Generic, ToMap(), []);
        var tiles = new TileMap(data);
        tiles.Init(tileSize: 5, _ => new());
        return (tiles, data);
    }

    /// <summary>Starts a hunt with the town's first cat, on this board instead of the generated one.</summary>
    public void Start(TestTown town)
    {
        var design = town.Area.Config;
        var real = this with { Coins = design.CoinItem, Target = town.Area.TreasureHunting.Map.TargetInfos[0].Item };
        town.UntilTownIsFree();
        town.Game.UI.IsPopupQueuePaused = true;
        var team = town.Do(new TreasureHuntingManager.StartGame(town.Area.Cats.Take(1))).Cats;
        town.Board.DataProvider.Set(ThGameMode.Generic, real.ToMap(), team);
        town.UntilOnBoard();
    }

    private Map ToMap()
    {
        var rows = Drawing.Split('/');
        var signs = string.Concat(rows);
        var map = new Map(rows[0].Length, rows.Length, this, TileSet);
        foreach (var (index, sign) in signs.Index().Where(cell => cell.Item != '.'))
        {
            var tile = map.TileInfos[index];
            tile.InitialState = sign == 'S' ? TileState.Cleared : TileState.Blocked;
            if (sign == 'S') map.StartTile = tile;
            if (sign is 'o' or 'X' or 'Y') tile.SetMod(new Obstacle(isResistant: sign != 'o', DemandedCat) { Name = "Obstacle" });
            if (sign is 'T' or 'Y') map.AddTarget(new(index, Target, null));
            if (sign == 'C') map.AddTarget(new(index, Chest, new ItemArray(new ItemAmount(Coins, 7))));
            if (char.IsDigit(sign)) map.AddItem(new(index, Coins, 10 * (sign - '0')));
        }
        List<int> parts = [.. signs.Index().Where(cell => cell.Item == 'b').Select(cell => cell.Index)];
        if (parts.Count > 0) map.AddBooster(new(Booster, parts));
        return map;
    }

    private sealed class Obstacle(bool isResistant, CatData? demandedCat) : ThModModel, IObstacle
    {
        public AssetRef Prefab => new(isResistant ? "LockedTrunk" : "PaintedHedge");
        public bool IsResistant => isResistant;
        public CatData? DemandedCat => demandedCat;
        public int ReduceEnergyPercentage => 50;
    }
}
