using Game.Gameboard.Minigames;
using Game.Managers;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Main;
using Game.Utility;
using Shared.GameArea.WorldMap;

namespace Game.Gameboard;

/// <summary>Something that lies in the town for the player to pick up, with a bubble over it.</summary>
public sealed class AreaRewardObject : InteractionBase
{
    private AreaReward _reward = null!;
    private BubblePopup? _popup;

    public void Setup(AreaReward reward)
    {
        _reward = reward;
        Transform.Position = reward.Position;
        CloseBubble();
        OpenBubble().HandleErrors();
    }

    public void CollectReward()
    {
        CloseBubble();
        if (GameManager.Instance.StateProcessor.Update(new AreaReward.Collect(_reward.Id)) is not { } collect) return;
        HudPanel.AddFlyingItems(collect.Received, Object);
        // An effect marks the place of what was picked up.
        GameManager.UiSettings.FxSettings.FindFX.PlayInFrontOf(Transform.Position);
    }

    protected override bool OnClick()
    {
        CollectReward();
        return true;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        CloseBubble();
    }

    private async Task OpenBubble()
    {
        var popup = await UIManager.Layers.World.GetPopup<BubblePopup>();
        // While the first bubble was loaded, the reward may have gone, or been set up once more.
        if (!IsRunning || _popup is not null)
        {
            popup.Object.Destroy();
            return;
        }
        _popup = popup;
        popup.Open(Object, new(BubblePopup.Icon.Attention, BubblePopup.Mode.Talk), CollectReward);
    }

    private void CloseBubble()
    {
        if (_popup is { IsAlive: true }) _popup.SimpleClose();
        _popup = null;
    }
}
