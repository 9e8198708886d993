using Game.Assets;
using Shared.GameArea.Items;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;
using Shared.Utilities;

namespace Game.TreasureHunting.Abilities;

/// <summary>Marks tiles that the player may want to dig.</summary>
public abstract class MarkingAbility(IThAbility content, Template? effect) : Ability(content, effect)
{
    /// <summary>
    /// Leaves out tiles on which a mark would tell the player nothing: those with the same mark, and those that are cleared or reserved.
    /// </summary>
    protected IEnumerable<Tile> WithoutMark(IEnumerable<Tile> tiles) =>
        tiles.Where(tile => !tile.Marks.Contains(Type) && !Board.WalkableTiles.Contains(tile));

    protected void MarkAtOnce(Tile tile)
    {
        tile.Marks.Add(Type);
        Mark(tile);
        FlyTo(tile);
    }
}

/// <summary>Marks where targets or cats' tokens lie, depending on the skill's item.</summary>
public class HighlightRandomTarget(IThAbility content, Template? effect) : MarkingAbility(content, effect)
{
    protected int Power => Math.Max(1, Model.Power);

    protected static IEnumerable<Tile> TilesOf(IEnumerable<ItemInfo> items) => items.Select(item => Board.GetTile(item.Index)!);

    protected override IEnumerable<Tile> HandleActivation() => WithoutMark(Model.Item1?.ItemCategory switch
    {
        ItemCategory.Token => TilesOf(ThGame.Backpack.ItemInfos.Where(info => info.Item.ItemCategory == ItemCategory.Token)),
        ItemCategory.ExpansionUnlock => Board.NonWalkableTiles.Where(ThGame.ThTargets.HasTarget),
        _ => [],
    });

    protected override void HandleUsing(Tile tile)
    {
        foreach (var drawn in DrawTiles(Power))
        {
            drawn.Marks.Add(Type);
            FlyTo(drawn, Mark);
        }
    }
}

/// <summary>Marks the tiles with the most of the skill's item.</summary>
public sealed class HighlightMaxResource(IThAbility content, Template? effect) : HighlightRandomTarget(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutMark(TilesOf(ThGame.Backpack.ItemInfos
        .Where(info => info.Item == Model.Item1).OrderByDescending(info => info.ActualAmount))).Take(Power);
}

/// <summary>Marks where parts of boosters lie.</summary>
public sealed class HighlightRandomBooster(IThAbility content, Template? effect) : MarkingAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => WithoutMark(ThGame.Boosters.GetBoostersTiles());

    protected override void HandleUsing(Tile tile)
    {
        foreach (var drawn in DrawTiles(Model.Power)) MarkAtOnce(drawn);
    }
}

/// <summary>Marks a tile that holds a target or lies beside one.</summary>
public sealed class HighlightRandomTargetArea(IThAbility content, Template? effect) : MarkingAbility(content, effect)
{
    protected override IEnumerable<Tile> HandleActivation() => ThGame.ThTargets.GetTargetsTiles().Where(target => GetArea(target).Any());
    protected override void HandleUsing(Tile tile) => MarkAtOnce(GetArea(SuitableTiles.RandomOrDefault()!).RandomOrDefault()!);

    private IEnumerable<Tile> GetArea(Tile target) => WithoutMark(Board.GetNearestTiles(target).Append(target));
}
