using System.Numerics;
using Game.Sound;
using Game.TreasureHunting.Abilities;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.ThHud;
using Game.Utility;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Game.TreasureHunting;

// Clicks, walks and digs.
public sealed partial class TreasureHuntingGame
{
    private const int WholeAmount = 100;

    /// <summary>The closed tile whose price is shown.</summary>
    private Tile? _selectedTile;

    private Tile GroupTile => TileMap.GetTile(Group.Index)!;
    private static SoundGeneralHolder? Sounds => SoundGeneralHolder.Instance;

    /// <summary>Handles a click on a tile.</summary>
    public void SelectTile(Tile tile)
    {
        if (!IsGameStarted) return;
        if (Abilities.IsAbilitySelected)
        {
            Abilities.Use(tile);
            return;
        }
        DeselectTile();
        if (Group.IsBusy) Refuse(tile, "th.feedback.catsbusy");
        else if (tile is { HasChest: true, IsCleared: true }) OpenChest(tile);
        else if (tile != GroupTile && !tile.IsWalkable && TileMap.HasNearestWalkable(tile, useGroup: true)) ShowPrice(tile);
        else
        {
            HidePrice();
            // A skill may have opened a tile that the team can't reach.
            if (!tile.IsWalkable || TileMap.GetPath(Group.Index, tile.Index) is null) Refuse(tile, "th.feedback.unreachable");
            else if (tile != GroupTile) MoveGroup(tile, energy: 0);
        }
    }

    /// <param name="ability">Null deselects the current one.</param>
    public void SelectAbility(Ability? ability)
    {
        if (!IsGameStarted) return;
        if (!Group.IsBusy) HidePrice();
        Abilities.Activate(ability);
    }

    /// <summary>Deselects the chosen ability, or hides the price of a tile.</summary>
    /// <returns>False when there is neither.</returns>
    public bool PutAway()
    {
        if (Abilities.IsAbilitySelected) Abilities.Activate(null);
        // Don't deselect a tile while the team is busy, because the team is digging that tile.
        else if (_selectedTile is not null && !Group.IsBusy) HidePrice();
        else return false;
        return true;
    }

    /// <summary>Sends the team to dig a tile at its full price.</summary>
    public bool TryStartClearing(Tile tile)
    {
        if (!CanStartClearing(tile) || !CheckEnergy(tile, tile.RequiredEnergy)) return false;
        MoveGroup(tile, tile.RequiredEnergy);
        return true;
    }

    /// <summary>
    /// Sends the team next to a tile, where one cat clears it. In a hunt, only the cat that the obstacle asks for can do this, and it needs
    /// less energy than the team. In a dungeon, a random cat does it for the full energy.
    /// </summary>
    public bool TryStartClearingWithModificator(Tile tile)
    {
        var (cat, cost) = DataProvider.IsDungeonMode
            ? (DataProvider.RandomCat, tile.RequiredEnergy)
            : (tile.CatToReduceEnergy, tile.ReducedRequiredEnergy);
        if (cat is null || !CanStartClearing(tile)) return false;
        if (!Group.HasCat(cat))
        {
            Refuse(tile, TextParams.Format("th.feedback.catnotingroup", "id_cat", cat.TitleID));
            return false;
        }
        if (!CheckEnergy(tile, cost)) return false;
        MoveGroupWithAbility(tile, cost, cat);
        return true;
    }

    /// <summary>Offers to buy energy, if the team can hold as much as is needed.</summary>
    public void ShowBuyEnergy(Tile tile, int demandedEnergy)
    {
        if (Energy.MaxEnergy < demandedEnergy) Refuse(tile, "th.feedback.notenoughenergy");
        else ShowDialog(() => ThEnergyPopup.TryOpen(DataProvider.EnergyPopupMode));
    }

    /// <summary>Lets the team walk onto a tile and dig it.</summary>
    /// <param name="energy">With 0 the team only walks.</param>
    public void MoveGroup(Tile tile, int energy)
    {
        if (TileMap.GetPath(Group.Index, tile.Index) is not { } path) return;
        TileMap.SetReserved(tile);
        WithHud(hud => hud.ResetSpiderSense());
        Then(Group.MoveTo(tile.Index, path, Settings.MovingDurationSec), () => StartDemolish(energy, isObstacle: false));
    }

    /// <summary>Lets the team walk next to a tile, which one of the cats then clears.</summary>
    public void MoveGroupWithAbility(Tile tile, int energy, CatData catAbility)
    {
        if (TileMap.GetPath(Group.Index, tile.Index)?.SkipLast(1).ToList() is not { } path) return;
        var besideIndex = path is [.., var last] ? TileMap.GetIndex(last) : Group.Index;
        TileMap.SetReserved(tile);
        Then(Group.MoveTo(tile.Index, path, Settings.MovingDurationSec), () => StartDemolishObstacle(energy, catAbility, besideIndex));
    }

    /// <param name="previousIndex">The tile on which the team stands.</param>
    public void StartDemolishObstacle(int energy, CatData catAbility, int previousIndex)
    {
        Group.RotateTo(TileMap.GetPosition(Group.Index));
        Group.PlayAbility(catAbility);
        StartDemolish(energy, isObstacle: true);
        Group.Index = previousIndex;
    }

    /// <summary>Digs the tile to which the team was sent.</summary>
    public void StartDemolish(int energy, bool isObstacle)
    {
        var tile = GroupTile;
        if (energy == 0)
        {
            TryShowPortalPartInfo(tile);
            return;
        }
        Energy.ToSpend(energy);
        WithEnergyPopup(popup => popup.ShowProgress());
        tile.SetState(TileState.Opened);
        tile.StartDemolishEffect(isObstacle);
        var duration = isObstacle ? Settings.DemolishingObstacleDurationSec : Settings.DemolishingDurationSec;
        Then(Group.Demolish(duration, useAnimation: !isObstacle), () => StopGroup(tile));
    }

    public void StopGroup(Tile tile)
    {
        WithEnergyPopup(popup => popup.HideProgress());
        CleanTile(tile);
        TryShowPortalPartInfo(tile);
    }

    /// <summary>Tells the player how near the nearest target is to a tile.</summary>
    public void TryShowPortalPartInfo(Tile tile)
    {
        if (ThTargets.AllCollected) return;
        SetDistance(tile);
        ShowMessage(tile, GetGoalDistance(tile) switch
        {
            THSpiderSenseIndicator.GoalDistance.Close => "th.feedback.goalclose",
            THSpiderSenseIndicator.GoalDistance.Nearby => "th.feedback.goalnearby",
            _ => "th.feedback.goalfaraway",
        });
    }

    /// <summary>Opens a tile, whoever dug it, and collects what it held.</summary>
    public void CleanTile(Tile tile)
    {
        if (!IsGameStarted || tile.IsCleared) return;
        if (tile == _selectedTile) HidePrice();
        TileMap.SetWalkable(tile);
        RemovePreview(tile);
        var target = ThTargets.TryGet(tile);
        var hasPart = Boosters.TryAddPart(tile);
        if (target is not null) Uncover(tile, target);
        var hasItems = TryGetTileItems(tile, WholeAmount, showMessage: false);
        if (ThTargets.Collected && !DataProvider.TargetGoalShown) Win();
        if (target is not null || hasPart || hasItems) return;
        Play(Sounds?.TreasureHuntingOpenTile, tile);
        ShowMessage(tile, "th.feedback.emptytile");
    }

    /// <summary>Takes a share of what lies on a tile into the backpack.</summary>
    /// <param name="showMessage">Whether the player is told if there is nothing.</param>
    public bool TryGetTileItems(Tile tile, int percentage, bool showMessage)
    {
        if (Backpack.TryAddItem(tile, percentage) is not { } item)
        {
            if (showMessage) ShowMessage(tile, "th.feedback.foundnothing");
            return false;
        }
        Play(Sounds?.TreasureHuntingFindBonus, tile);
        tile.View?.Add(Settings.FindFxTemplate);
        SendItem(tile, item);
        return true;
    }

    /// <summary>Moves the camera until it looks a little past a place in the world.</summary>
    /// <returns>Ends when the camera is there.</returns>
    public Task CameraTransition(Vector3 position, float duration)
    {
        var arrival = new TaskCompletionSource();
        _gman.Cameras.TransitionToPosition(position + new Vector3(-3, 0, -3), duration, arrival.SetResult);
        return arrival.Task;
    }

    /// <summary>Moves the camera until it sees the whole board.</summary>
    public void ShowBoard() => Stage.Frame(TileMap);

    /// <summary>Finds all targets at once, for debugging.</summary>
    public void DebugFinishGame()
    {
        if (!IsGameStarted) return;
        foreach (var tile in ThTargets.GetTargetsTiles().ToList())
        {
            ThTargets.TryAdd(tile);
            Backpack.TryAddItem(tile, WholeAmount);
        }
        LeaveGame(immediately: false);
    }

    private static void Play(AudioClipGroup? sound, Tile tile) => SoundManager.Instance?.PlayClipGroup(sound, tile.Transform);

    /// <summary>Continues when an action of the team has ended, unless the player has left the board meanwhile.</summary>
    private void Then(Task action, Action next) => action.CallbackOrHandleErrors(_ =>
    {
        if (IsGameStarted) next();
    }).HandleErrors();

    // A booster may have taken the tile since its price was shown, and a button may be clicked twice.
    private bool CanStartClearing(Tile tile) => IsGameStarted && !Group.IsBusy && !tile.IsWalkable;

    private bool CheckEnergy(Tile tile, int cost)
    {
        if (Energy.CanSpend(cost)) return true;
        ShowBuyEnergy(tile, cost);
        return false;
    }

    private void ShowPrice(Tile tile)
    {
        _selectedTile = tile;
        tile.Select();
        Play(Sounds?.ShowBubble, tile);
        WithEnergyPopup(popup => popup.Setup(tile));
    }

    private void HidePrice()
    {
        DeselectTile();
        WithEnergyPopup(popup => popup.Clean());
    }

    private void DeselectTile()
    {
        _selectedTile?.Deselect();
        _selectedTile = null;
    }

    /// <summary>A required target is found as soon as it is dug out. A chest waits for a click.</summary>
    private void Uncover(Tile tile, ThTargetInfo target)
    {
        Play(target.IsRequired ? Sounds?.TreasureHuntingFindSphere : Sounds?.TreasureHuntingFindBonus, tile);
        if (!target.IsRequired)
        {
            ShowMessage(tile, "dungeon.chest.found");
            return;
        }
        ThTargets.TryAdd(tile);
        // A skill opens tiles while the team stands still, so the indicator over the team may still show a target that was just found.
        if (ThTargets.AllCollected) WithHud(hud => hud.ResetSpiderSense());
        else SetDistance(GroupTile);
        SendItem(tile, new(target.Item, 1));
        tile.View?.Add(Settings.GoalFxTemplate);
        Group.Cheer();
    }

    private void OpenChest(Tile tile)
    {
        HidePrice();
        tile.RemoveChest();
        if (ThTargets.TryAdd(tile) is not { } chest) return;
        Play(Sounds?.TreasureHuntingFindBonus, tile);
        SendItem(tile, new(chest.Item, 1));
        var content = Backpack.TryAddChest(chest);
        if (content.Count > 0) SendItems(tile, content);
        tile.View?.Add(content.Count > 0 ? Settings.FindFxTemplate : Settings.EmptyChestEffect);
        if (ThTargets.AllCollected) LeaveGame(immediately: false);
    }

    private void Win()
    {
        DataProvider.TargetGoalShown = true;
        WithHud(hud => hud.StartExitAnimation());
        Energy.NotifyWin();
        LeaveGame(immediately: false);
    }

    private THSpiderSenseIndicator.GoalDistance GetGoalDistance(Tile tile) =>
        ThTargets.HasTargetAdjacent(tile.Index) ? THSpiderSenseIndicator.GoalDistance.Close
        : ThTargets.HasTargetNearby(tile.Index) ? THSpiderSenseIndicator.GoalDistance.Nearby
        : THSpiderSenseIndicator.GoalDistance.FarAway;
}
