using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>
/// The town's new level and its reward. The player has the reward already: the claim button only lets it fly to the counters.
/// </summary>
[Popup(nameof(LevelUpPopup), PopupPriority.High, blockedByTutorial: false)]
public sealed class LevelUpPopup : Popup
{
    [SceneField] private Label _level = null!;
    [SceneField] private SceneObject _content = null!;
    [SceneField] private SceneObject _rewardCell = null!;
    [SceneField] private Selectable _claimButton = null!;
    [SceneField] private Particles _sparkles = null!;

    private ItemArray? _reward;
    private IDisposable? _heldBack;

    public static async Task TryOpen(ItemArray? reward)
    {
        var ui = GameManager.Instance.UI;
        var heldBack = ui.Queue.CurrentPromise is null ? HudPanel.HoldBack(reward) : null;
        ui.Queue.Began += Release;
        LevelUpPopup popup;
        try { popup = await ui.AddPopup<LevelUpPopup>(UIManager.Layers.Ui); }
        catch (PopupDiscardedException)
        {
            heldBack?.Dispose();
            return;         // The popup of the next level has replaced this one in the queue.
        }
        finally { ui.Queue.Began -= Release; }
        (popup._reward, popup._heldBack) = (reward, heldBack ?? HudPanel.HoldBack(reward));
        popup.Open();

        // If another popup opens before this one, the counters show the real amounts again, because the player may spend them there.
        void Release()
        {
            if (ui.Queue.CurrentPromise?.PopupType == typeof(LevelUpPopup)) return;
            heldBack?.Dispose();
            heldBack = null;
        }
    }

    public void ClaimButtonClicked()
    {
        if (!IsOpened) return;
        _heldBack?.Dispose();
        HudPanel.AddFlyingItems(_reward, _claimButton.Object);
        OnBackButton();
    }

    public override void DebugOpen() => Open();

    protected override void OnOpen(bool isReopening)
    {
        _level.Text = $"{GameManager.GameArea.CurrentLevelData.Level}";
        _content.SetActive(_reward is { Count: > 0 });
        _content.Transform.DestroyAllChildren();
        foreach (var item in _reward ?? [])
        {
            var cell = _rewardCell.Copy(_content);
            cell.Get<LevelUpReward>()!.Setup(item);
            cell.SetActive(true);
        }
    }

    protected override void OnOpened(bool isReopened)
    {
        base.OnOpened(isReopened);
        _sparkles.Play();
    }

    protected override void OnClosed()
    {
        base.OnClosed();
        _heldBack?.Dispose();
    }
}
