/*
 * Keeps the energy part of a cat's card up to date. Setup stores the content and draws everything
 * once, then each frame updates the time left. The energy itself is drawn again only when it
 * differs from the amount last shown.
 */
using System.Globalization;
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>A cat's energy on its card: how much it has, how fast it comes back, and when the cat is rested.</summary>
public sealed class CardEnergyView : UiComponent
{
    [SceneField] private LText _energyAmount = null!;
    [SceneField] private EnergyStatus _energyStatus = null!;
    [SceneField] private SceneObject _timeView = null!;
    [SceneField] private Label _timeLabel = null!;

    private CatStatus.Content? _content;
    private TimeLabel _time;
    private long _shownEnergy;

    public void Setup(CatStatus.Content? content)
    {
        _content = content;
        // Without a cat the view keeps its old look, and the frame updates do nothing.
        if (content?.Cat is not { } cat) return;
        // The number has a decimal point in every language, as in "+0.5".
        _energyAmount.SetTextReplacement("amount", $"+{cat.Energy.EnergyRestoration.ToString(CultureInfo.InvariantCulture)}");
        UpdateEnergy();
        HandleFrameUpdate();
    }

    /// <summary>
    /// Needs content from Setup, as it reads it without a check.
    /// </summary>
    public void UpdateEnergy()
    {
        _energyStatus.Setup(_content!);
        _shownEnergy = _content!.EnergyCurrent;
    }

    public void HandleFrameUpdate()
    {
        if (_content?.Cat is not { } cat) return;
        var remaining = cat.Energy.RestorationRemainTime;
        // No time left means a rested cat, so the timer is hidden.
        _timeView.SetActive(remaining != TimeSpan.Zero);
        _time.Show(_timeLabel, remaining);
        if (cat.Energy.Value != _shownEnergy) UpdateEnergy();
    }

    protected override void OnFrame(float seconds) => HandleFrameUpdate();
}
