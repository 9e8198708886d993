using Game.Managers;
using Game.Sound;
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
        // What was picked up doesn't just vanish.
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.FlyingResourceCoin, Transform);
        if (GameManager.UiSettings.FxSettings.FindFX is { } effect) game.PoolManager.Get(effect.Object).Transform.Position = Transform.Position;
    }

    protected override bool OnClick()
    {
        CollectReward();
        return true;
    }
}
