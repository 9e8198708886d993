namespace Game.TreasureHunting.Boosters;

/// <summary>Reserves the chosen tiles, and in the next frame sends sparks that clear them. This costs no energy.</summary>
public abstract class DemolishTilesBooster : ThBooster
{
    private bool _isActivated;

    public override bool HandleFrameUpdate(float dt)
    {
        if (!_isActivated) return false;
        Fire();
        return true;
    }

    protected static List<Tile> WithoutObstacle(IEnumerable<Tile> tiles) => [.. tiles.Where(tile => !tile.HasObstacle)];
    protected static List<Tile> ClosedWithSimpleObstacle() => [.. Board.NonWalkableTiles.Where(tile => tile.HasSimpleObstacle)];

    protected override void HandleActivation()
    {
        foreach (var tile in SelectedTiles) Board.SetReserved(tile);
        _isActivated = true;
    }

    /// <summary>Called when a spark has reached its tile. Clears the tile.</summary>
    protected virtual void StartBooster(Tile tile)
    {
        tile.StartDemolishEffect(isObstacle: false);
        Manager.CleanTile(tile);
    }

    /// <summary>
    /// Sends a spark to each selected tile. All parts of the booster send the same number of sparks. If some tiles are left over, the first
    /// parts send one more.
    /// </summary>
    private void Fire()
    {
        var (each, leftOver) = Math.DivRem(SelectedTiles.Count, PartsCount);
        var targets = new Queue<Tile>(SelectedTiles);
        foreach (var (number, part) in Tiles.Index())
        {
            part.DeactivateBooster();
            for (var count = each + (number < leftOver ? 1 : 0); count > 0; count--)
            {
                var target = targets.Dequeue();
                Board.UseAbilityEffect(part.Index, target.Index, () => StartBooster(target));
            }
        }
    }
}

/// <summary>Clears tiles beside its own parts.</summary>
public class Booster2T1 : DemolishTilesBooster
{
    protected virtual int EmptyTilesCount => 2;

    protected virtual List<Tile> GetEmptyTiles() => WithoutObstacle(Board.GetNearestNonWalkableTiles(Tiles));

    protected override void HandleActivation()
    {
        TileMap.AddRandomTiles(SelectedTiles, GetEmptyTiles(), EmptyTilesCount);
        base.HandleActivation();
    }
}

/// <summary>Clears closed tiles beside open ones.</summary>
public sealed class Booster3T1 : Booster2T1
{
    protected override int EmptyTilesCount => 3;

    protected override List<Tile> GetEmptyTiles() => WithoutObstacle(Board.AllSelectableTiles);
}

/// <summary>
/// Clears closed tiles beside open ones, and removes obstacles from other tiles. If there are too few obstacles, it clears more tiles
/// instead.
/// </summary>
public class Booster3T2 : DemolishTilesBooster
{
    private readonly List<Tile> _selectedObstacleTiles = [];

    protected virtual int EmptyTilesCount => 2;
    protected virtual int ObstacleTilesCount => 1;

    protected override void HandleActivation()
    {
        TileMap.AddRandomTiles(SelectedTiles, WithoutObstacle(Board.AllSelectableTiles), EmptyTilesCount);
        var missing = TileMap.AddRandomTiles(_selectedObstacleTiles, ClosedWithSimpleObstacle(), ObstacleTilesCount);
        TileMap.AddRandomTiles(SelectedTiles, WithoutObstacle(Board.NonWalkableTiles.Except(SelectedTiles)), missing);
        base.HandleActivation();
        // Add these tiles only after the call above, which reserves all selected tiles: these lose their obstacles, but stay closed.
        SelectedTiles.AddRange(_selectedObstacleTiles);
        foreach (var tile in _selectedObstacleTiles) tile.WaiveObstacle();
    }

    protected override void StartBooster(Tile tile)
    {
        if (_selectedObstacleTiles.Contains(tile)) tile.StartDemolishEffect(isObstacle: false);
        else base.StartBooster(tile);
    }
}

public sealed class Booster3T3 : Booster3T2
{
    protected override int EmptyTilesCount => 1;
    protected override int ObstacleTilesCount => 2;
}

/// <summary>
/// Clears some tiles with obstacles and some without, anywhere on the board. If there are too few with obstacles, it clears more of the
/// others.
/// </summary>
public class Booster4T1 : DemolishTilesBooster
{
    protected virtual int EmptyTilesCount => 2;
    protected virtual int ObstacleTilesCount => 2;

    protected override void HandleActivation()
    {
        var missing = TileMap.AddRandomTiles(SelectedTiles, ClosedWithSimpleObstacle(), ObstacleTilesCount);
        TileMap.AddRandomTiles(SelectedTiles, WithoutObstacle(Board.NonWalkableTiles), EmptyTilesCount + missing);
        base.HandleActivation();
    }
}

/// <summary>Acts like <see cref="Booster4T1"/>, but its parts lie in another shape.</summary>
public sealed class Booster4T2 : Booster4T1;

/// <summary>Not used yet: <see cref="ThBoosterType"/> has no value for this booster, so no board contains one.</summary>
public sealed class Booster5T1 : Booster4T1
{
    protected override int ObstacleTilesCount => 3;
}
