using Game.Assets;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>Acts on one tile, which the player chooses among the highlighted ones.</summary>
public abstract class ChosenTileAbility(IThAbility content, Template? effect) : Ability(content, effect)
{
    public override bool UseTileHighlight => true;
}

/// <summary>Increases the amount of the item under a tile.</summary>
public sealed class IncreaseReward(IThAbility content, Template? effect) : ChosenTileAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => Board.NonWalkableTiles;

    protected override void HandleUsing(Tile tile)
    {
        ThGame.Backpack.TryIncreaseAmount(tile, Model.Power, Model.Item1);
        Mark(tile);
    }
}

/// <summary>Clears a closed tile that the team can reach.</summary>
public class OpenEmptyTile(IThAbility content, Template? effect) : ChosenTileAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutObstacle(Board.GroupSelectableTiles);

    protected override void HandleUsing(Tile tile)
    {
        Mark(tile);
        ThGame.CleanTile(tile);
    }
}

/// <summary>Clears a tile anywhere.</summary>
public sealed class OpenAnyEmptyTile(IThAbility content, Template? effect) : OpenEmptyTile(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutObstacle(Board.NonWalkableTiles);
}

/// <summary>Takes an obstacle away; its tile stays closed.</summary>
public sealed class RemoveObstacle(IThAbility content, Template? effect) : ChosenTileAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ClosedWithSimpleObstacle();

    protected override void HandleUsing(Tile tile)
    {
        Mark(tile);
        tile.RemoveObstacle();
    }
}

/// <summary>Shows what lies under a tile without opening it.</summary>
public sealed class ShowTileContent(IThAbility content, Template? effect) : ChosenTileAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => Board.NonWalkableTiles;

    protected override void HandleUsing(Tile tile)
    {
        Mark(tile);
        ThGame.AddPreview(tile);
    }
}

/// <summary>Takes a share of what lies under a tile without opening it.</summary>
public sealed class StealRewardPart(IThAbility content, Template? effect) : ChosenTileAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => Board.GroupSelectableTiles;

    protected override void HandleUsing(Tile tile)
    {
        Mark(tile);
        ThGame.TryGetTileItems(tile, Model.Power, showMessage: true);
    }
}
