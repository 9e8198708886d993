using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>The town's new level and its reward. The reward is the player's already: claiming it only lets it fly.</summary>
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
        LevelUpPopup popup;
        try { popup = await GameManager.Instance.UI.AddPopup<LevelUpPopup>(UIManager.Layers.Ui); }
        catch (PopupDiscardedException) { return; }         // The popup of the next level has replaced this one in the queue.
        // Only now: while another screen was open, the player saw in the counters what there is to spend.
        (popup._reward, popup._heldBack) = (reward, HudPanel.HoldBack(reward));
        popup.Open();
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
