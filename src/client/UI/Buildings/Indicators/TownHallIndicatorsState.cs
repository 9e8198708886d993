/*
 * Puts the town hall's indicators together: the daily reward, the upgrade and the red mark. The
 * reward's condition is passed as a function, and the same condition decides the pointer. A click
 * on the reward leads to CollectReward, which changes the game state before any items fly.
 */
using Game.Gameboard;
using Game.Managers;
using Game.UI.Main;
using Moxa.Engine.Drawing;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings.Indicators;

/// <summary>For the town hall, whose daily reward has priority over all other indicators.</summary>
public sealed class TownHallIndicatorsState : BuildingIndicatorsState
{
    private readonly RewardIndicatorContent _rewardContent;

    public TownHallIndicatorsState(BuildingObject building) : base(building)
    {
        var specialization = Unit.GetSpecialization<SpecializationTownHall>()!;
        // A town hall in ruins hides a reward even if one is waiting.
        _rewardContent = new(() => !Unit.State.IsRuins && specialization.HasReward, CollectReward);
        Contents = [_rewardContent, UpgradeContent, new RedMarkIndicatorContent(() => CanBeRestored, OpenUpgradePopup)];
    }

    public override Sprite? GetPointerSprite() =>
        _rewardContent.IsVisible ? PointerIndicators.DailyRewardAttention : base.GetPointerSprite();

    private void CollectReward()
    {
        // Without a result nothing was collected, so nothing flies.
        if (GameManager.Instance.StateProcessor.Update(new SpecializationTownHall.CollectDailyReward()) is { } collected)
            HudPanel.AddFlyingItems(collected.Reward, BuildingObject.Object.GetInteractableTransform(out _).Object);
    }
}
