using Game.UI;
using Game.UI.TreasureHunting;
using Game.Utility;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Platform.Execution;

namespace Game.TreasureHunting;

// The HUD and the price tag. Both are kept as the tasks that open them, so that calls which come too early wait until they are open.
public sealed partial class TreasureHuntingGame
{
    private Task<ThHudPopup>? _hud;
    private Task<RequiredEnergyPopup>? _energyPopup;

    /// <summary>Ends when the dialog that was last asked for has opened.</summary>
    private Task _openingDialog = Task.CompletedTask;

    /// <summary>Raised for every message that the board shows to the player.</summary>
    public event Action<TextParams>? MessageShown;

    public void ShowMessage(Tile tile, string textId) => ShowMessage(tile, TextParams.Format(textId));

    public void ShowMessage(Tile tile, TextParams message)
    {
        WithHud(hud => hud.ShowMessage(tile, message));
        MessageShown?.Invoke(message);
    }

    /// <summary>Says why something can't be done.</summary>
    public void Refuse(Tile tile, TextParams reason)
    {
        Play(Sounds?.Refuse, tile);
        ShowMessage(tile, reason);
    }

    public void Refuse(Tile tile, string textId) => Refuse(tile, TextParams.Format(textId));

    /// <summary>Lets an item fly from a tile to its place on the HUD.</summary>
    public void SendItem(Tile tile, ItemAmount item) => SendItems(tile, [item]);
    public void SendItems(Tile tile, IEnumerable<ItemAmount> items) => WithHud(hud => hud.SendItems(tile, items));

    /// <summary>Shows what lies under a closed tile, until it is cleared.</summary>
    public void AddPreview(Tile tile)
    {
        if (Backpack.GetItem(tile) is null) ShowMessage(tile, "th.feedback.foundnothing");
        else WithHud(hud => hud.AddPreview(tile));
    }

    public void RemovePreview(Tile tile) => WithHud(hud => hud.RemovePreview(tile));

    /// <summary>
    /// Shows how far the nearest target is from a tile. The indicator appears over the first cat if the team stands on the tile. After
    /// the team has removed an obstacle, it stands next to the tile, and the indicator appears over the tile.
    /// </summary>
    public void SetDistance(Tile tile)
    {
        var place = tile == GroupTile ? Group.CatInfos[0].Transform : tile.Transform;
        var (distance, direction) = (GetGoalDistance(tile), ThTargets.GetTargetDirection(tile.Index));
        WithHud(hud => hud.SetDistance(place, distance, direction));
    }

    /// <summary>
    /// Shows how far the dig has come, from 0 to 1. Does nothing while the popup is still opening, because the next frame calls this again.
    /// </summary>
    public void UpdateProgress(float progress)
    {
        if (_energyPopup is { IsCompletedSuccessfully: true }) _energyPopup.Result.UpdateProgress(progress);
    }

    private static void With<T>(Task<T>? opening, Action<T> action) => opening?.ContinueSync(opened =>
    {
        if (opened.IsCompletedSuccessfully) action(opened.Result);
    }).HandleErrors();

    /// <summary>
    /// Closes a screen as soon as it has opened. If it has failed to open, that was already reported, and must not keep the player on the
    /// board.
    /// </summary>
    private static async Task Close<T>(Task<T>? opening) where T : Popup
    {
        if (opening is null) return;
        await opening.AnyOutcome();
        if (opening.IsCompletedSuccessfully) await opening.Result.Close();
    }

    private void WithHud(Action<ThHudPopup> action) => With(_hud, action);
    private void WithEnergyPopup(Action<RequiredEnergyPopup> action) => With(_energyPopup, action);

    private void OpenScreens()
    {
        _hud = ThHudPopup.TryOpen().HandleErrors();
        _energyPopup = OpenEnergyPopup(_hud).HandleErrors();

        static async Task<RequiredEnergyPopup> OpenEnergyPopup(Task hud)
        {
            await hud;
            return await RequiredEnergyPopup.TryOpen();
        }
    }

    private async Task CloseScreens()
    {
        await Close(_energyPopup);
        // The queue stays paused until the team is back in the town and its rewards are delivered.
        _gman.UI.IsPopupQueuePaused = true;
        await Close(_hud);
        (_hud, _energyPopup) = (null, null);
    }

    /// <summary>Opens a dialog, unless one is already on its way: a second one would appear after the first has ended the game.</summary>
    private void ShowDialog(Func<Task> open)
    {
        if (_openingDialog.IsCompleted && _gman.UI.Queue.IsEmpty) _openingDialog = open().HandleErrors();
    }
}
