using Shared.Assets;

namespace Shared.TreasureHunting.Boards;

/// <summary>
/// A board with everything on it. Never saved, because client and server generate it from the same <see cref="BoardPlan"/>.
/// </summary>
public sealed class Map
{
    private readonly TileInfo[] _tileInfos;
    private readonly List<BoosterInfo> _boosterInfos = [];
    private readonly List<ItemInfo> _itemInfos = [];
    private readonly List<ThTargetInfo> _targetInfos = [];

    internal Map(BoardPlan plan, TextId title, TreasureHuntingTileSet tileSet)
        : this(plan.Wave.MapConfig.BoardWidth, plan.Wave.MapConfig.BoardHeight, plan.LevelEnergyInfo, tileSet)
    {
        Title = title;
        Seed = plan.Seed;
        TilesAmount = plan.Wave.MapConfig.TilesAmount;
    }

    /// <summary>Creates a rectangle without tiles.</summary>
    internal Map(int width, int height, ILevelEnergyInfoProvider energy, TreasureHuntingTileSet tileSet)
    {
        (Width, Height, TileSet) = (width, height, tileSet);
        _tileInfos = new TileInfo[Size];
        for (var i = 0; i < Size; i++) _tileInfos[i] = new(i, energy, TileState.None);
    }

    public TextId Title { get; }
    public TreasureHuntingTileSet TileSet { get; }
    public long Seed { get; }
    public int Width { get; }
    public int Height { get; }
    public int Size => Width * Height;

    /// <summary>The number of cells that belong to the board. If it is <see cref="Size"/> or more, all cells do.</summary>
    public int TilesAmount { get; }

    public TileInfo StartTile { get; internal set; }
    public IReadOnlyList<TileInfo> TileInfos => _tileInfos;
    public IReadOnlyList<BoosterInfo> BoosterInfos => _boosterInfos;
    public IReadOnlyList<ItemInfo> ItemInfos => _itemInfos;
    public IReadOnlyList<ThTargetInfo> TargetInfos => _targetInfos;

    public int GetIndex(int x, int z) => x + z * Width;
    public void Split(int index, out int x, out int z) => (z, x) = Math.DivRem(index, Width);
    public bool IsInMapBounds(int x, int y) => x >= 0 && x < Width && y >= 0 && y < Height;
    public bool HasTile(int x, int y) => IsInMapBounds(x, y) && _tileInfos[GetIndex(x, y)].IsValid;

    public void AddBooster(BoosterInfo booster) => _boosterInfos.Add(booster);
    public void AddItem(ItemInfo item) => _itemInfos.Add(item);
    public void AddTarget(ThTargetInfo target) => _targetInfos.Add(target);
}
