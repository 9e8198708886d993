using Game.Analytics;
using Game.Managers;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Game.UI.Main;

/// <summary>Shows the town's level and the progress to the next one. Starts the level-up when the player has seen the bar full.</summary>
public sealed class UIExperienceCounter : UICounter
{
    /// <summary>
    /// Seconds from the full bar to the level-up. Without this pause, the popup of the new level would cover what has brought the
    /// experience, such as a new building.
    /// </summary>
    private const float LookingTime = 1.2f;

    [SceneField] private Slider? _progress = null;

    /// <summary>Plays when the last experience that was flying to the counter has landed.</summary>
    [SceneField] private Particles? _sparkles = null;

    private PlayerLevelData? _level;
    private long _minValue;
    private long _maxValue;
    private float _fullTime;

    public override bool HasFiller => _progress is not null;
    public override long CurrentValue => base.CurrentValue - _minValue;
    public override long MaxValue => _maxValue - _minValue;

    public override UICounter Initialize(Item item)
    {
        UpdateThresholdValues();
        return base.Initialize(item);
    }

    public override void ConsumePartialAmount(long amount)
    {
        base.ConsumePartialAmount(amount);
        if (VisibleValue == CurrentValue) _sparkles?.Play();
    }

    public override void Animate(float dt)
    {
        RefreshAnimation(dt);
        // Check CanLevelUp, too: right after a level-up, the bar still looks full.
        _fullTime = VisibleValue >= MaxValue && GameManager.GameArea.CanLevelUp() ? _fullTime + dt : 0;
        if (_fullTime > LookingTime) LevelUp();
        if (_level != GameManager.GameArea.CurrentLevelData) UpdateThresholdValues();
        UpdateFiller(force: false);
    }

    protected override void UpdateFiller(bool force)
    {
        if (_progress is null) return;
        var fill = GetFill(Math.Min(VisibleValue, CurrentValue));
        if (force || IsSeenToDiffer(_progress.Value, fill)) _progress.Value = fill;
    }

    private static void LevelUp()
    {
        if (GameManager.Instance.StateProcessor.Update(new GameAreaState.LevelUp()) is not { } levelUp) return;
        AnalyticsHub.Instance?.SetUserProperties();
        AnalyticsHub.Instance?.TrackPlayerLevelUp(GameManager.GameArea.CurrentLevelData.Level);
        AnalyticsTracker.TrackPlayerLevelUp();
        LevelUpPopup.TryOpen(levelUp.Reward).HandleErrors();
    }

    private void UpdateThresholdValues()
    {
        _level = GameManager.GameArea.CurrentLevelData;
        _minValue = _level.CumulativeExperience;
        _maxValue = GameManager.GameArea.NextLevelData?.CumulativeExperience ?? _minValue;
        Label?.Text = $"{_level.Level}";
    }
}
