namespace Game.TreasureHunting;

/// <summary>The tiles of the board.</summary>
public sealed class TileMap
{
    private readonly Tile?[] _tiles = [];

    public Tile? GetTile(int index) => _tiles.ElementAtOrDefault(index);
}
