using Game.Assets;
using Game.Managers;
using Moxa.Engine.Drawing;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting.Abilities;

/// <summary>A cat's skill on the board: the tiles it may act on, what it does to them, and how often.</summary>
/// <param name="tileEffect">The effect that the ability leaves on a tile.</param>
public abstract class Ability(IThAbility content, Template? tileEffect)
{
    private bool _isTilesHighlighted;

    public IThAbility Content { get; } = content;
    public TreasureHuntingAbilityModel Model { get; } = content.ThAbilityModel!;

    /// <summary>The uses that are left.</summary>
    public int Attempts { get; private set; } = content.ThAbilityModel!.Attempts;

    public TreasureHuntingAbility Type => Model.Type;
    public TextParams Description => Model.GetDescription();
    public Sprite? Icon => Content.ThSpriteRef.Load();

    /// <summary>
    /// Whether the player has to click on one of the suitable tiles. If not, any click will do, and the ability chooses the tiles.
    /// </summary>
    public virtual bool UseTileHighlight => false;

    protected static TreasureHuntingGame ThGame => GameManager.Instance.TreasureHuntingGame;
    protected static TileMap Board => ThGame.TileMap;

    /// <summary>The tiles that were suitable when the ability was selected or used.</summary>
    protected List<Tile> SuitableTiles { get; } = [];

    public void Activate()
    {
        SuitableTiles.AddRange(HandleActivation());
        if (UseTileHighlight && SuitableTiles.Count > 0) SetHighlight(true);
    }

    public void Deactivate()
    {
        if (_isTilesHighlighted) SetHighlight(false);
        SuitableTiles.Clear();
    }

    public void SetHighlight(bool highlight)
    {
        foreach (var tile in SuitableTiles)
        {
            if (highlight) tile.Select();
            else tile.Deselect();
        }
        _isTilesHighlighted = highlight && SuitableTiles.Count > 0;
    }

    /// <returns>False when the ability stays selected and waits for another click.</returns>
    public bool Use(Tile tile)
    {
        if (Attempts <= 0) return true;
        // The team, a booster or another ability may have taken some of the tiles since this one was selected.
        Deactivate();
        Activate();
        if (SuitableTiles.Count == 0)
        {
            ThGame.Refuse(tile, "th.ability.notiles");
            return true;
        }
        if (_isTilesHighlighted && !SuitableTiles.Contains(tile))
        {
            ThGame.Refuse(tile, "th.ability.wrongtile");
            return false;
        }
        ThGame.Group.ShowSkill((Content as Skill)?.Cat.Data);
        HandleUsing(tile);
        Attempts--;
        return true;
    }

    /// <param name="attempts">1 adds as many uses as the ability has at the start of a game, and 2 adds twice as many.</param>
    public void AddAttempts(int attempts) => Attempts += attempts * Model.Attempts;

    /// <returns>The suitable tiles.</returns>
    protected abstract IEnumerable<Tile> HandleActivation();

    /// <param name="tile">The tile that the player has clicked.</param>
    protected abstract void HandleUsing(Tile tile);

    protected static IEnumerable<Tile> WithoutObstacle(IEnumerable<Tile> tiles) => tiles.Where(tile => !tile.HasObstacle);
    protected static IEnumerable<Tile> ClosedWithSimpleObstacle() => Board.NonWalkableTiles.Where(tile => tile.HasSimpleObstacle);
    protected static IEnumerable<Tile> ClosedWithoutResistantObstacle() => Board.NonWalkableTiles.Where(tile => !tile.HasResistantObstacle);

    /// <summary>Sends a spark from the team to a tile.</summary>
    protected static void FlyTo(Tile tile, Action<Tile>? onArrival = null) =>
        Board.UseAbilityEffect(ThGame.Group.Index, tile.Index, () => onArrival?.Invoke(tile));

    /// <summary>Clears a tile, even if it has an obstacle. This costs no energy.</summary>
    protected static void Open(Tile tile)
    {
        if (tile.IsCleared) return;
        if (tile.HasObstacle) tile.RemoveObstacle();
        else tile.StartDemolishEffect(isObstacle: false);
        ThGame.CleanTile(tile);
    }

    /// <summary>Puts the ability's effect on a tile.</summary>
    protected void Mark(Tile tile) => tile.ApplyAbilityEffect(tileEffect);

    /// <summary>Draws this many suitable tiles at random, or all if there are fewer.</summary>
    protected List<Tile> DrawTiles(int count)
    {
        List<Tile> drawn = [];
        TileMap.AddRandomTiles(drawn, [.. SuitableTiles], count);
        return drawn;
    }
}
