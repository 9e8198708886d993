using Game.Assets;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Game.TreasureHunting.Abilities;

/// <summary>Marks where targets or cats' tokens lie, depending on the skill's item.</summary>
public class HighlightRandomTarget(IThAbility content, Template? effect) : Ability(content, effect)
{
    protected int Power => Math.Max(1, Model.Power);

    protected static IEnumerable<Tile> TilesOf(IEnumerable<ItemInfo> items) => items.Select(item => Board.GetTile(item.Index)!);

    protected override IEnumerable<Tile> HandleActivation() => Model.Item1?.ItemCategory switch
    {
        ItemCategory.Token => TilesOf(ThGame.Backpack.ItemInfos.Where(info => info.Item.ItemCategory == ItemCategory.Token)),
        ItemCategory.ExpansionUnlock => Board.NonWalkableTiles.Where(ThGame.ThTargets.HasTarget),
        _ => [],
    };

    protected override void HandleUsing(Tile tile)
    {
        foreach (var drawn in DrawTiles(Power)) FlyTo(drawn, Mark);
    }
}

/// <summary>Marks the tiles with the most of the skill's item.</summary>
public sealed class HighlightMaxResource(IThAbility content, Template? effect) : HighlightRandomTarget(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() =>
        TilesOf(ThGame.Backpack.ItemInfos.Where(info => info.Item == Model.Item1).OrderByDescending(info => info.ActualAmount).Take(Power));
}

/// <summary>Marks where parts of boosters lie.</summary>
public sealed class HighlightRandomBooster(IThAbility content, Template? effect) : Ability(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ThGame.Boosters.GetBoostersTiles();

    protected override void HandleUsing(Tile tile)
    {
        foreach (var drawn in DrawTiles(Model.Power))
        {
            Mark(drawn);
            FlyTo(drawn);
        }
    }
}

/// <summary>Marks a tile that holds a target or lies beside one.</summary>
public sealed class HighlightRandomTargetArea(IThAbility content, Template? effect) : Ability(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ThGame.ThTargets.GetTargetsTiles();

    protected override void HandleUsing(Tile tile)
    {
        var target = SuitableTiles.RandomOrDefault()!;
        // Leave out cleared neighbours: marks are removed when their tile is cleared, so the player would see nothing.
        var near = Board.GetNearestTiles(target).Where(neighbour => !neighbour.IsCleared).Append(target).RandomOrDefault()!;
        Mark(near);
        FlyTo(near);
    }
}
