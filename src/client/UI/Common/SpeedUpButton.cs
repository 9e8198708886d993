using Game.Localization;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea;

namespace Game.UI.Common;

/// <summary>Shows the price for ending a timer at once. The screen has to refresh the button and to handle the click.</summary>
public sealed class SpeedUpButton : UiSelectable
{
    [SceneField] private LText _speedUpLabel = null!;

    private TimerSpeedUp? _speedUp;
    private long? _shownCost;

    public void Setup(TimerSpeedUp? speedUp)
    {
        _speedUp = speedUp;
        Object.SetActive(speedUp is { IsCompleted: false });
        Refresh();
    }

    public void Refresh()
    {
        if (_speedUp is not { } speedUp) return;
        if (speedUp.IsCompleted) Object.SetActive(false);
        else if (speedUp.GetCost().Amount != _shownCost)
        {
            var (cost, text) = speedUp.GetCostWithText();
            _shownCost = cost.Amount;
            _speedUpLabel.SetTextParams(text);
        }
    }
}
