/*
 * Draws one chest in its locked, glowing or collected state and plays its opening. Setup sets the
 * whole state from a ChestInfo and keeps it in Info, which the click handler and
 * ThProgressItemView read later. PlayOpening changes only the chest's picture and returns the
 * object from which the reward flies; the badge below follows when the popup refreshes and calls
 * Setup again.
 */
using System.Numerics;
using Game.Managers;
using Game.Sound;
using Game.UI.Common;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Rewards;
using ChestInfo = Shared.GameEvents.ThEvent.ThEventManager.ChestInfo;

namespace Game.UI.Events.ThEventElements;

/// <summary>A chest over the event's bar, and on the bar the number of the hunt that unlocks it.</summary>
public sealed class ThChestView : UiComponent
{
    /// <summary>
    /// How long PlayOpening waits after the sprite changes, before the reward may fly out.
    /// </summary>
    private static readonly TimeSpan _lidTime = TimeSpan.FromMilliseconds(100);

    [SceneField] private Image _chestImage = null!;
    [SceneField] private SceneObject _chestEffect = null!;
    [SceneField] private Particles _sparkles = null!;
    [SceneField] private Sprite _closeSprite = null!;
    [SceneField] private Sprite _openSprite = null!;

    [SceneField] private Image _bkgImage = null!;
    [SceneField] private Sprite _lockedSprite = null!;
    [SceneField] private Sprite _unlockedSprite = null!;
    [SceneField] private Label _levelLabel = null!;
    [SceneField] private SceneObject _mark = null!;

    public ChestInfo? Info { get; private set; }

    /// <summary>Hides the view if there is no chest.</summary>
    public void Setup(ChestInfo? info, bool isGlowing)
    {
        // Stored even when null, so that a hidden view no longer matches the index of a chest it
        // showed before.
        Info = info;
        Object.SetActive(info is not null);
        if (info is null) return;
        _chestImage.Sprite = info.IsCollected ? _openSprite : _closeSprite;
        _chestImage.TakesHits = !info.IsCollected;      // An opened chest has no tooltip, because its reward is gone.
        // The caller decides this, because the final chest already glows when it is the only one
        // left, even if it can't be collected yet.
        _chestEffect.SetActive(isGlowing);
        _bkgImage.Sprite = info.IsCollected ? _unlockedSprite : _lockedSprite;
        _levelLabel.Object.SetActive(!info.IsCollected);
        _levelLabel.Text = $"{info.UnlockIndex}";
        _mark.SetActive(info.IsCollected);
    }

    /// <returns>The picture of the chest. The task ends when the chest is shown open.</returns>
    public async Task<SceneObject> PlayOpening()
    {
        _chestImage.Sprite = _openSprite;
        _chestImage.Transform.PunchScale(new Vector3(0.35f), 0.6f);
        _sparkles.Play();
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.TreasureHuntingFindBonus, Transform);
        // The punch and the sparkles run on; only this short delay holds up the caller.
        await Task.Delay(_lidTime, World.Clock);
        return _chestImage.Object;
    }

    public void HandleChestClick()
    {
        // Ignores clicks when there is no chest or its reward has been taken.
        if (Info is { IsCollected: false }) ShowChestTooltip(Info.Reward);
    }

    private static void ShowChestTooltip(Reward reward)
    {
        // Lists only what the reward guarantees, worked out for the current town in the same way
        // as ThEventPopup does for its own lists.
        var items = reward.GetGuarantee(GameManager.GameArea, RewardType.Daily).Select(item => new ResourceView.Content(item));
        HudPanel.ShowTooltip(new TooltipContent()
            .SetWidth(600).SetPadding(20).SetPreferablePosition(PreferablePosition.Top)
            .SetHeader(TextParams.Format("thevent.reward.title")).SetGrid(items, resourceView: true));
    }
}
