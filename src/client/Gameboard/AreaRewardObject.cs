using Game.Managers;
using Game.UI.Main;
using Shared.GameArea.WorldMap;

namespace Game.Gameboard;

/// <summary>Something that lies in the town for the player to pick up.</summary>
public sealed class AreaRewardObject : InteractionBase
{
    private AreaReward _reward = null!;

    public void Setup(AreaReward reward)
    {
        _reward = reward;
        Transform.Position = reward.Position;
    }

    public void CollectReward()
    {
        var game = GameManager.Instance;
        if (game.StateProcessor.Update(new AreaReward.Collect(_reward.Id)) is null) return;
        HudPanel.AddFlyingItems(_reward.Items, Object);
        // What was picked up doesn't just vanish.
        if (GameManager.UiSettings.FxSettings.FindFX is { } effect) game.PoolManager.Get(effect.Object).Transform.Position = Transform.Position;
    }

    protected override bool OnClick()
    {
        CollectReward();
        return true;
    }
}
