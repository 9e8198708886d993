using Game.Protobuf;

namespace Shared.GameArea.Area;

/// <summary>The cells of the town's ground and what is in the way on each. Whoever places a building asks here first.</summary>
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

    /// <summary>Only for a cell of the grid.</summary>
    public byte GetCellHeight(int x, int y) => Data.CellHeights[Index(x, y)];

    /// <summary>Only for a cell of the grid.</summary>
    public void SetCellState(int x, int y, CellState state, bool isSet)
    {
        ref var cell = ref _cellStates[Index(x, y)];
        cell = isSet ? cell | state : cell & ~state;
    }

    /// <summary>Takes something away from all cells.</summary>
    public void ResetCellState(CellState state)
    {
        foreach (ref var cell in _cellStates.AsSpan()) cell &= ~state;
    }

    /// <summary>Whether nothing is in the way, save on the cells that are left out: those of a building that moves.</summary>
    public bool IsAreaFree(GridBounds gridBounds, GridBounds? excludeGridBounds = null)
    {
        for (var y = gridBounds.Min.Y; y <= gridBounds.Max.Y; y++)
            for (var x = gridBounds.Min.X; x <= gridBounds.Max.X; x++)
                if (!IsCellFree(x, y) && excludeGridBounds?.Contains(x, y) != true) return false;
        return true;
    }

    /// <summary>Lifts the dark from an expansion that is open.</summary>
    public void Unlock(Expansion expansion)
    {
        if (!expansion.IsUnlocked) return;
        for (var i = 0; i < _cellStates.Length; i++)
            if (Data.CellIds[i] == expansion.Data.ExpansionId) _cellStates[i] &= ~CellState.Locked;
    }

    /// <summary>Everything begins in the dark; the open expansions lift it from their cells when the town has loaded.</summary>
    [ProtoDeserialized]
    private void Initialize()
    {
        Data ??= GameArea.Config.Grids[0];      // Newer design data may call the ground by another name.
        _cellStates = Array.ConvertAll(Data.CellStates, state => state | CellState.Locked);
    }
}
