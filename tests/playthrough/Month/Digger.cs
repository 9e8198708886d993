using System.Numerics;
using ClientTests;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.TreasureHunting;
using Moxa.Engine.Input;

namespace PlaythroughTests;

/// <summary>Plays a hunt or a dungeon run, one move at a time: roughly towards the targets, and home when the energy is gone.</summary>
public sealed class Digger(TestTown town, Hand hand)
{
    private readonly Random _luck = new(1);

    private TreasureHuntingGame Board => town.Board;
    private List<Tile> Affordable => [.. Board.TileMap.GroupSelectableTiles.Where(tile => Board.Energy.CanSpend(tile.RequiredEnergy))];

    public void MakeMove()
    {
        if (town.Shown<DungeonInfoPopup>() is not null) town.ClickPixel(town.World.Screen.Size / 2);
        else if (town.BoardDialog is { } dialog) Answer(dialog);
        else if (!Board.IsGameStarted || !Board.HasArrived || Board.Group.IsBusy) return;
        else if (!Board.ThTargets.Collected && Affordable is [_, ..] tiles) Dig(tiles);
        else if (!hand.Wait(() => town.BoardDialog is not null || !Board.IsGameStarted, seconds: 3)) hand.Click("ThHudPopup/LeaveButton");
    }

    private void Answer(Popup dialog)
    {
        if (!dialog.IsOpened) return;
        if (dialog is DungeonExitPopup) hand.Click($"DungeonExitPopup/{(Board.ThTargets.Collected ? "GreenButton" : "YellowButton")}");
        else if (town.Find($"{dialog.Object.Name}/FinishButton") is not null) hand.Click($"{dialog.Object.Name}/FinishButton");
        else town.Press(Key.Escape);
    }

    /// <summary>Digs the one of three random tiles that is nearest to a target, because the game's hints only tell near from far.</summary>
    private void Dig(List<Tile> tiles)
    {
        var targets = Board.ThTargets.GetTargetsTiles().Where(tile => Board.ThTargets.TryGet(tile)!.IsRequired).ToList();
        var best = _luck.GetItems([.. tiles], 3).MinBy(guess =>
            targets.Min(target => (float?)Vector3.Distance(guess.Transform.Position, target.Transform.Position)))!;
        if (hand.Click(best.Object)) hand.Click("RequiredEnergyPopup/TotalEnergyButton");
    }
}
