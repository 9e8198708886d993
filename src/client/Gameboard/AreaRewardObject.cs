using Game.Managers;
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

    public void CollectReward() => GameManager.Instance.StateProcessor.Update(new AreaReward.Collect(_reward.Id));

    protected override bool OnClick()
    {
        CollectReward();
        return true;
    }
}
