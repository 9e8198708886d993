/*
 * Runs the whole game twice on one temporary data folder, to prove that a building moved with the
 * mouse is still in its new place after a restart. Each call of Play is one run: it waits until
 * the town exists and then hands a Mouse to the test. Only the folder links the two runs, so it
 * must outlive both and is deleted in Dispose.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Managers;
using Moxa;
using Shared.GameArea;

namespace DesktopTests;

public sealed class PlayerTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("moxa-player-").FullName;

    private static GameAreaObject Town => GameManager.Instance.GameAreaObject;
    private static BuildingObject Storage => Town.Buildings.First(b => b.Item.Name == "CoinStorage");

    public void Dispose() => Directory.Delete(_data, recursive: true);

    [WindowFact]
    public void A_building_that_was_dragged_and_confirmed_stands_there_when_the_program_is_started_again()
    {
        Mouse.SkipIfMissing();
        File.WriteAllText(Path.Combine(_data, "preferences.json"), $$"""{"{{GameManager.SkipTutorialKey}}":"1"}""");
        GridPosition wanted = default;
        Play(mouse =>
        {
            mouse.Click("ButtonAccept");
            // Worked out before the drag, because Storage looks the building up anew on each use:
            // from X = 4 the wanted X is 7, three cells on.
            wanted = new(Storage.UnitPosition.X + 3, Storage.UnitPosition.Y);
            mouse.Click("CoinStorage");
            Assert.Same(Storage, Town.SelectedBuilding);
            mouse.Drag("CoinStorage", Vector3.UnitX * 3 * GridExtensions.CellSize);
            mouse.Click("ConfirmBuildingButton");
            mouse.Until(() => Town.EditableBuilding is null);
        });
        Play(_ => Assert.Equal(wanted, Storage.UnitPosition));
    }

    /// <summary>Starts the program, passes it to a player when the town has loaded, and ends it.</summary>
    private void Play(Action<Mouse> play) => Program.Play(new(new(640, 360), null, null, null, _data), (window, world) =>
    {
        var mouse = new Mouse(window, world);
        mouse.Until(() => GameManager.Instance?.GameAreaObject is not null);
        play(mouse);
    });
}
