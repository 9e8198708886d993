/*
 * Reserves a target tile when the ability is used, then queues an asynchronous sequence on the
 * team that moves camera and team there and opens the tile. The subclasses differ only in who
 * picks the tile: the player's click or a random draw.
 */
using Game.Assets;
using Game.Utility;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>Brings the team to a closed tile, and clears it.</summary>
public abstract class TeleportTo(IThAbility content, Template? effect) : Ability(content, effect)
{
    private const float StepDuration = 0.5f;

    protected override IEnumerable<Tile> HandleActivation() => ClosedWithoutResistantObstacle();

    protected override void HandleUsing(Tile tile)
    {
        // Reserved before the queued teleport runs, so that nothing else takes the tile meanwhile.
        Board.SetReserved(tile);
        ThGame.Group.Enqueue(() => Teleport(tile)).HandleErrors();
    }

    private static async Task Teleport(Tile tile)
    {
        var (game, group) = (ThGame, ThGame.Group);
        Func<Task>[] steps =
        [
            () => game.CameraTransition(Board.GetTile(group.Index)!.Transform.Position, StepDuration),
            () => group.Teleport(StepDuration, teleportIn: false),
            () => game.CameraTransition(tile.Transform.Position, StepDuration),
            () =>
            {
                // The position changes between vanishing and reappearing; the first step still
                // needs the old index.
                group.SetPosition(tile.Index);
                return group.Teleport(StepDuration, teleportIn: true);
            },
        ];
        // The player may leave the board at any moment.
        foreach (var step in steps) if (game.IsGameStarted && group.IsAlive) await step();
        // The loop checks only before each step, so leaving during the last one is caught here.
        if (!game.IsGameStarted || !group.IsAlive) return;
        game.ShowBoard();
        Open(tile);
        game.TryShowPortalPartInfo(tile);
    }
}

public sealed class TeleportToTile(IThAbility content, Template? effect) : TeleportTo(content, effect)
{
    public override bool UseTileHighlight => true;
}

public sealed class TeleportToRandomTile(IThAbility content, Template? effect) : TeleportTo(content, effect)
{
    /// <summary>
    /// Ignores the clicked tile. Index 0 exists because Use refuses the click when no tile is
    /// suitable.
    /// </summary>
    protected override void HandleUsing(Tile tile) => base.HandleUsing(DrawTiles(1)[0]);
}
