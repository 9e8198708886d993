using Game.Assets;
using Game.Gameboard;
using Game.Managers;
using Game.TreasureHunting.Boosters;
using Moxa.Engine.Loading;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models;

namespace Game.TreasureHunting;

/// <summary>
/// One cell of the board: its state and its price. It works without its <see cref="TileView"/>, which shows it.
/// </summary>
public sealed class Tile : InteractionBase
{
    private TileInfo _info = null!;

    /// <summary>The chest or the door on this tile, in a dungeon.</summary>
    private ThTargetInfo? _targetInfo;

    public TileView? View { get; private set; }

    public int Index => _info.Index;
    public TileState State { get; private set; } = TileState.Blocked;
    public bool IsSelected { get; private set; }

    /// <summary>The part of a booster that was found here.</summary>
    public BoosterObject? Booster { get; private set; }

    /// <summary>The abilities that have marked the tile, or whose spark is on its way to do so.</summary>
    public HashSet<TreasureHuntingAbility> Marks { get; } = [];

    public bool IsCleared => State == TileState.Cleared;

    /// <summary>Whether the team, or a spark of a booster or an ability, is on its way to clear the tile.</summary>
    public bool IsReserved => State == TileState.Reserved;
    public bool IsWalkable => IsCleared || IsReserved;

    public bool HasObstacle => _info.HasObstacle;
    public bool HasResistantObstacle => _info.HasResistantObstacle;
    public bool HasSimpleObstacle => HasObstacle && !HasResistantObstacle;

    public int RequiredEnergy => _info.RequiredEnergy;
    public int ReducedRequiredEnergy => _info.ReducedRequiredEnergy;
    public CatData? CatToReduceEnergy => _info.Obstacle?.DemandedCat;

    public bool HasTarget => _targetInfo is not null;
    public bool HasChest => _targetInfo is { IsRequired: false };

    /// <summary>Two quick clicks on a tile are two clicks, and no zoom.</summary>
    public override bool CanHandleDoubleTap => true;

    public void Setup(int index, ThDataProvider dataProvider)
    {
        var map = dataProvider.Map;
        _info = map.TileInfos[index];
        var target = map.TargetInfos.FirstOrDefault(info => info.Index == index);
        _targetInfo = dataProvider.IsDungeonMode ? target : null;
        View?.Setup(dataProvider.Settings, _info, target, showsTarget: HasTarget);
        SetState(TileState.Blocked);
    }

    public void Select() => SetSelected(true);
    public void Deselect() => SetSelected(false);

    /// <summary>Changes the tile's state, unless the tile has been cleared already.</summary>
    public void SetState(TileState state)
    {
        if (IsCleared) return;
        State = state;
        UpdateMaterial();
    }

    /// <summary>Shows the tile's state.</summary>
    public void UpdateMaterial()
    {
        SetSelected(State == TileState.Highlight);
        if (IsCleared) View?.ShowCleared();
    }

    public void StartDemolishEffect(bool isObstacle) => View?.ShowDig(isObstacle);

    /// <summary>Takes the obstacle away, and its price with it. The tile stays closed.</summary>
    public void RemoveObstacle()
    {
        if (!HasObstacle) return;
        WaiveObstacle();
        StartDemolishEffect(isObstacle: false);
    }

    /// <summary>Removes the obstacle and its price, but leaves its model until <see cref="StartDemolishEffect"/> is called.</summary>
    public void WaiveObstacle() => _info.RemoveObstacle();

    public void RemoveChest()
    {
        if (!HasChest) return;
        _targetInfo = null;
        View?.SinkChest();
    }

    /// <summary>Leaves a mark, which stays until the tile is cleared.</summary>
    public void ApplyAbilityEffect(Template? template)
    {
        // The tile may have been cleared while the effect was flying. Then nothing would ever remove the mark.
        if (!IsCleared) View?.AddMark(template);
    }

    public void ActivateBooster(Template? template)
    {
        if (Booster is not null) return;
        Booster = View?.Add(template)?.Get<BoosterObject>();
        Booster?.Activate();
    }

    public void DeactivateBooster() => Booster?.Deactivate();

    protected override void OnCreated() => View = Object.Get<TileView>();

    protected override void OnStarted()
    {
        Object.Name = $"Tile{Index}";
        Actor.Offer(Object);
    }

    // Doesn't detect long presses: a slow click on a tile is still a click.
    protected override void OnFrame(float seconds) { }

    protected override bool OnClick()
    {
        GameManager.Instance.TreasureHuntingGame.SelectTile(this);
        return true;
    }

    private void SetSelected(bool isSelected)
    {
        IsSelected = isSelected;
        View?.ShowSelected(isSelected);
    }
}
