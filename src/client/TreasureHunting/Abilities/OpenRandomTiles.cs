using Game.Assets;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>Sends sparks to as many suitable tiles as the skill's power says, and clears each when its spark arrives.</summary>
public abstract class OpenRandomTiles(IThAbility content, Template? effect) : Ability(content, effect)
{
    protected override void HandleUsing(Tile tile)
    {
        foreach (var drawn in DrawTiles(Model.Power))
        {
            TakeTile(drawn);
            FlyTo(drawn, ApplyAbilityToTile);
        }
    }

    /// <summary>Called when a spark sets out, so that neither the team nor another spark does the same work.</summary>
    protected virtual void TakeTile(Tile tile) => Board.SetReserved(tile);

    /// <summary>Called when the spark has arrived.</summary>
    protected virtual void ApplyAbilityToTile(Tile tile) => Open(tile);
}

public sealed class OpenAnyRandomTiles(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ClosedWithoutResistantObstacle();
}

public sealed class OpenRandomEmptyTiles(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutObstacle(Board.NonWalkableTiles);
}

public sealed class OpenRandomEmptyTilesAdjacentToAllOpenTiles(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutObstacle(Board.AllSelectableTiles);
}

public sealed class OpenRandomEmptyTilesAdjacentToBooster(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() =>
        WithoutObstacle(Board.GetNearestNonWalkableTiles(ThGame.Boosters.GetBoostersTiles()));
}

public sealed class OpenRandomEmptyTilesAdjacentToGroup(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutObstacle(Board.GroupSelectableTiles);
}

public sealed class OpenRandomTilesWithObstacle(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ClosedWithSimpleObstacle();
}

/// <summary>Only takes the obstacles away; their tiles stay closed.</summary>
public sealed class RemoveRandomObstacle(IThAbility content, Template? effect) : OpenRandomTiles(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ClosedWithSimpleObstacle();
    protected override void TakeTile(Tile tile) => tile.WaiveObstacle();
    protected override void ApplyAbilityToTile(Tile tile) => tile.StartDemolishEffect(isObstacle: false);
}
