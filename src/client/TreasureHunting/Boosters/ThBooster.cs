using Game.Assets;
using Game.Managers;

namespace Game.TreasureHunting.Boosters;

/// <summary>A bonus whose parts lie under several tiles. It fires by itself when the last part is found.</summary>
public abstract class ThBooster
{
    private readonly List<int> _partsIndices = [];
    private readonly List<Tile> _tiles = [];
    private Template? _template;

    public int PartsCount => PartsFound + _partsIndices.Count;
    public int PartsFound => _tiles.Count;
    public bool Collected => PartsCount == PartsFound;

    /// <summary>The tiles of the parts that are still hidden.</summary>
    public IReadOnlyList<int> PartsIndices => _partsIndices;

    /// <summary>Where parts were found, the first one first.</summary>
    public IReadOnlyList<Tile> Tiles => _tiles;

    protected static TreasureHuntingGame Manager => GameManager.Instance.TreasureHuntingGame;
    protected static TileMap Board => Manager.TileMap;

    /// <summary>The tiles on which the booster acts when it fires.</summary>
    protected List<Tile> SelectedTiles { get; } = [];

    /// <param name="template">Shows a part that was found.</param>
    public void Initialize(IEnumerable<int> boosterParts, Template? template)
    {
        _partsIndices.AddRange(boosterParts);
        _template = template;
    }

    public bool HasPartIn(Tile tile) => _partsIndices.Contains(tile.Index);

    public bool TryAddPart(Tile tile)
    {
        if (!_partsIndices.Remove(tile.Index)) return false;
        tile.ActivateBooster(_template);
        _tiles.Add(tile);
        Manager.ShowMessage(tile, Collected ? "th.booster.activate" : "th.booster.foundapart");
        if (Collected) HandleActivation();
        return true;
    }

    /// <returns>Whether the booster has fired.</returns>
    public abstract bool HandleFrameUpdate(float dt);

    /// <summary>Called when the last part has been found.</summary>
    protected abstract void HandleActivation();
}
