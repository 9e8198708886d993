using Game.Protobuf;

namespace Shared.GameArea.Area;

/// <summary>The cells of the town's ground, and the reasons why some of them can't be built on.</summary>
[ProtoContract(142)]
[ProtoInclude(107)]
public sealed class GridCells : GameAreaUnit
{
    private CellState[] _cellStates;

    public GridCells()
    {
    }

    public GridCells(GameAreaState gameArea, GridCellsData data) : base(gameArea)
    {
        Data = data;
        Initialize();
    }

    [ProtoMember(1)] public GridCellsData Data { get; private set; }

    public IReadOnlyList<CellState> CellStates => _cellStates;

    public int Index(int x, int y) => x + y * Data.Width;

    public bool IsInGridBounds(int x, int y) => x >= 0 && x < Data.Width && y >= 0 && y < Data.Height;

    public bool IsInGridBounds(GridBounds gridBounds) =>
        IsInGridBounds(gridBounds.Min.X, gridBounds.Min.Y) && IsInGridBounds(gridBounds.Max.X, gridBounds.Max.Y);

    public CellState GetCellState(int x, int y) => IsInGridBounds(x, y) ? _cellStates[Index(x, y)] : CellState.Invalid;
    public bool IsCellFree(int x, int y) => GetCellState(x, y) == CellState.None;
    public bool IsCellLocked(int x, int y) => (GetCellState(x, y) & CellState.Locked) != 0;
    public bool IsCellUnusable(int x, int y) => (GetCellState(x, y) & CellState.Unusable) != 0;
    public bool IsCellOccupied(int x, int y) => (GetCellState(x, y) & CellState.Occupied) != 0;

    /// <summary>The expansion that the cell belongs to; -1 outside the grid.</summary>
    public int GetCellExpansionId(int x, int y) => IsInGridBounds(x, y) ? Data.CellIds[Index(x, y)] : -1;

    /// <summary>The cell must be inside the grid.</summary>
    public byte GetCellHeight(int x, int y) => Data.CellHeights[Index(x, y)];

    /// <summary>The cell must be inside the grid.</summary>
    public void SetCellState(int x, int y, CellState state, bool isSet)
    {
        ref var cell = ref _cellStates[Index(x, y)];
        cell = isSet ? cell | state : cell & ~state;
    }

    /// <summary>Removes a flag from all cells.</summary>
    public void ResetCellState(CellState state)
    {
        foreach (ref var cell in _cellStates.AsSpan()) cell &= ~state;
    }

    /// <summary>
    /// Whether all cells of an area can be built on. Excluded cells count as free, because the building that is being moved stands there.
    /// </summary>
    public bool IsAreaFree(GridBounds gridBounds, GridBounds? excludeGridBounds = null)
    {
        for (var y = gridBounds.Min.Y; y <= gridBounds.Max.Y; y++)
            for (var x = gridBounds.Min.X; x <= gridBounds.Max.X; x++)
                if (!IsCellFree(x, y) && excludeGridBounds?.Contains(x, y) != true) return false;
        return true;
    }

    /// <summary>Unlocks the cells of an unlocked expansion.</summary>
    public void Unlock(Expansion expansion)
    {
        if (!expansion.IsUnlocked) return;
        for (var i = 0; i < _cellStates.Length; i++)
            if (Data.CellIds[i] == expansion.Data.ExpansionId) _cellStates[i] &= ~CellState.Locked;
    }

    /// <summary>Locks all cells. Unlocked expansions unlock their cells when the town has been loaded.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        Data ??= GameArea.Config.Grids[0];      // The grid may have another name in newer design data.
        _cellStates = Array.ConvertAll(Data.CellStates, state => state | CellState.Locked);
    }
}
