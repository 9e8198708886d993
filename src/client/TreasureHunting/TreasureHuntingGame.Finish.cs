using System.Numerics;
using Game.Ads;
using Game.Gameboard;
using Game.Managers;
using Game.UI;
using Game.UI.Main;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.Ads;
using Shared.Game.Commands;
using Shared.GameArea.Items;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Models;
using Result = Shared.TreasureHunting.TreasureHuntingManager.FinishGame.Result;

namespace Game.TreasureHunting;

// The closing screens, the way home and the finish command.
public sealed partial class TreasureHuntingGame
{
    /// <summary>Seconds in which the last find flies to its place before a dialog covers it.</summary>
    private const float ExitDelay = 2;

    /// <summary>Seconds until the player is asked whether to go home. Null while that isn't planned.</summary>
    private float? _exitPostponeDuration;
    private AdsToken? _adsToken;
    private bool _isAdsViewed;

    private bool IsExitPopupOpen => _gman.UI[UIManager.Layers.Treasure].OpenPopups
        .Any(popup => popup is ThWinPopup or ThGoalPopup or ThDiscardPopup or DungeonExitPopup);

    private bool IsOfferOpen => _gman.UI.GetTopOpenedPopup(UIManager.Layers.Treasure) is ThEnergyPopup or BuyPremiumPopup;

    /// <summary>Asks the player whether to go home, either immediately or after the <see cref="ExitDelay"/>.</summary>
    public void LeaveGame(bool immediately)
    {
        _exitPostponeDuration = immediately ? null : ExitDelay;
        if (immediately) ShowExitPopups();
    }

    /// <summary>Ends the game when the player has decided to leave the board. The closing screens come first.</summary>
    public void FinishGame()
    {
        if (!IsGameStarted) return;
        _state = State.Prefinish;
        _exitPostponeDuration = null;
        FinishAfter(DataProvider.IsDungeonMode ? TryShowRunSummary : TryShowIncreaseReward).HandleErrors();
    }

    /// <summary>Shows the ad for which the player gets a larger reward.</summary>
    public void ShowAdvertising()
    {
        if (_state != State.Prefinish || _adsToken is not { } token) return;
        _adsToken = null;
        FinishAfter(() => IncreaseReward(token)).HandleErrors();
    }

    /// <summary>
    /// Ends the game while the program closes. Sends the finish commands, but skips the closing screens and the animated way home.
    /// </summary>
    public void FinishAtOnce()
    {
        if (!IsRunning) return;
        if (_state is State.None or State.Built) ResetCounts();
        SendFinishCommand();
        if (!DataProvider.RunNextDungeon) return;
        // The team was on its way to the next room. Send no items, because the run already has those of the last room.
        DataProvider.RunNextDungeon = false;
        SendDungeonFinishCommand(resources: null);
    }

    private void UpdatePostponedExit()
    {
        if (_exitPostponeDuration is null) return;
        // Wait while the player is buying something, because that dialog would outlive the board.
        _exitPostponeDuration = IsOfferOpen ? ExitDelay : _exitPostponeDuration - _gman.World.Clock.Delta;
        if (_exitPostponeDuration < 0) LeaveGame(immediately: true);
    }

    private void ShowExitPopups()
    {
        // In a dungeon the team has to arrive first, because until then the room's splash screen is still to come.
        var canLeave = DataProvider.IsDungeonMode ? HasArrived : IsGameStarted;
        if (!canLeave || IsExitPopupOpen) return;
        ShowDialog(() => DataProvider.IsDungeonMode ? DungeonExitPopup.TryOpen()
            : !ThTargets.Collected ? ThDiscardPopup.TryOpen()
            : TileMap.IsCompleted ? ThWinPopup.TryOpen()
            : ThGoalPopup.TryOpen());
    }

    /// <summary>
    /// Takes the board down when the last screen has closed. If there is no screen or it fails to open, this happens immediately, so that
    /// the player always gets the loot.
    /// </summary>
    private async Task FinishAfter(Func<Task<Popup?>> showLastScreen)
    {
        Popup? screen = null;
        try { screen = await showLastScreen(); }
        finally
        {
            if (screen is null) StartFinishing();
            else screen.Closed = StartFinishing;
        }
    }

    private async Task<Popup?> TryShowRunSummary() => DataProvider.RunNextDungeon ? null : await DungeonInfoPopup.TryOpenForFinish();

    private async Task<Popup?> TryShowIncreaseReward()
    {
        if (GameManager.GameArea.TreasureHunting.WaveConfig is ThTutorialWaveConfigModel || !ThTargets.Collected) return null;
        _adsToken = _adsBooker?.CapturePlace(AdvertisementPlace.ThRestoreEnergy);
        return _adsToken is null ? null : await ThAdvQueryPopup.TryOpen();
    }

    private async Task<Popup?> IncreaseReward(AdsToken token)
    {
        _isAdsViewed = await _adsBooker!.ShowVideo(token) is not null;
        return _isAdsViewed ? await ThAdvCongratPopup.TryOpen() : null;
    }

    private void StartFinishing()
    {
        if (_state != State.Prefinish) return;
        _state = State.Finish;
        _adsToken = null;
        WithHud(hud => hud.ResetSpiderSense());
        if (DataProvider.IsDungeonMode) _darknessTask = HudPanel.FadeIn();
        ContinueFinishGame().HandleErrors();
    }

    private async Task ContinueFinishGame()
    {
        await Group.Teleport(Settings.TeleportDurationSec, teleportIn: false);
        Boosters.Stop();
        Abilities.Activate(null);
        await CloseScreens();
        // Destroy the team first, so that its cats return to the pool before the board is destroyed.
        Group.Destroy();
        TileMap.Clean();
        _selectedTile = null;
        _gman.Cameras.OverrideBoundsPolygon(null);
        if (!DataProvider.RunNextDungeon) await ReturnToTown(DataProvider.Mode);
        // Destroy the tiles only now, when the camera has left the board.
        TileMap.Root.DestroyAllChildren();
        _state = State.Complete;
    }

    private async Task ReturnToTown(ThGameMode from, bool atOnce = false)
    {
        var town = _gman.GameAreaObject;
        _gman.Cameras.IsDepthEnabled = town.HasDarkness;
        var door = from == ThGameMode.Dungeon ? town.Dungeon.Transform : GameManager.GameArea.Buildings.ThPortal.GetObject()?.Transform;
        // Nothing may be built or summoned before the finish command: the board depends on the town's buildings and cats, and a server that
        // reloads the town generates the board again.
        HudPanel.BlockInput(true);
        try { await Stage.Leave(door?.Position ?? Vector3.Zero, atOnce); }
        finally { HudPanel.BlockInput(false); }
    }

    private bool TrySend(Command command) => _gman.StateProcessor.Update(command) is not null;

    private void SendFinishCommand()
    {
        if (DataProvider.IsDungeonMode) SendDungeonFinishCommand(Backpack.GatheredItems);
        else SendGenericFinishCommand();
    }

    private void SendGenericFinishCommand()
    {
        var result = (ThTargets.Collected ? Result.Success : Result.Unknown)
            | (_isAdsViewed ? Result.Rewarded : Result.Unknown)
            | (Energy.IsEnergyBought ? Result.EnergyPurchased : Result.Unknown);
        var resources = ThTargets.Collected ? Backpack.GatheredItems : null;
        var finish = new TreasureHuntingManager.FinishGame(Energy.Energy, Energy.TotalEnergySpent, resources, result);
        if (TrySend(finish)) return;
        TrySend(new TreasureHuntingManager.DiscardGame());
        // Usually the portal resumes the queue, but only after a finish command that was accepted.
        _gman.UI.IsPopupQueuePaused = false;
    }

    private void SendDungeonFinishCommand(IEnumerable<ItemAmount>? resources)
    {
        DataProvider.RestoreRenderSettings();
        var energyLeft = unchecked((int)Energy.Energy);
        if (DataProvider.RunNextDungeon && TrySend(new ThDungeonManager.FinishDungeon(energyLeft, resources))) return;

        // End the run. If the player wanted to go on but the command was refused, the camera is still in the dungeon and has to return.
        DataProvider.RunNextDungeon = false;
        ReturnToTown(ThGameMode.Dungeon, atOnce: true).HandleErrors();
        if (!TrySend(new ThDungeonManager.FinishGame(energyLeft, resources))) _gman.UI.IsPopupQueuePaused = false;
        _darknessTask.CallbackOrHandleErrors(_ => HudPanel.FadeOut());
    }

    private void TryToContinueDungeon()
    {
        var goesOn = DataProvider.RunNextDungeon;
        DataProvider.Clear();
        if (!goesOn || TrySend(new ThDungeonManager.StartDungeon())) return;
        // Send no items, because the run already has those of the last room.
        SendDungeonFinishCommand(resources: null);
    }
}
