using Game.GameCamera;
using Moxa.Engine;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.Platform.Logger;
using Util;

namespace Game.Gameboard;

/// <summary>For developers: tries the search for free places by filling the town, one place a frame. The cells stay unusable.</summary>
public sealed class TestPlaceFinderOnGrid : Component
{
    private const int LargestSize = 3;

    /// <summary>Any building. The town that it belongs to is filled.</summary>
    [SceneField] public BuildingInteraction Interactor { get; set; } = null!;

    public void Run() => Run(Fill());

    private static GridBounds RandomArea() =>
        GridExtensions.CellsFrom(default, Luck.Dice.Next(LargestSize) + 1, Luck.Dice.Next(LargestSize) + 1);

    private IEnumerator<Wait> Fill()
    {
        Log.Debug<TestPlaceFinderOnGrid>("Start");
        var (cells, count) = (Interactor.Area.GridCells, 0);
        while (cells.FindPlaceForArea(RandomArea(), out var place, CameraManager.CameraTargetGround()))
        {
            cells.SetCellState(place, CellState.Unusable, true);
            count++;
            yield return Wait.Frame;
        }
        Log.Debug<TestPlaceFinderOnGrid>($"Finish. Set objects = {count}");
    }
}
