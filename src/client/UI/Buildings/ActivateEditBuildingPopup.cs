using Game.Gameboard;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Buildings;

/// <summary>A bar that fills while the player keeps pressing on a building. When the bar is full, the building can be moved.</summary>
[Popup(nameof(ActivateEditBuildingPopup))]
public sealed class ActivateEditBuildingPopup : GamePopup
{
    [SceneField] private Slider _slider = null!;
    /// <summary>Seconds for which the player has to press.</summary>
    [SceneField] private float _duration = 0.5f;

    private float _fillSliderTimer;

    public static async Task<ActivateEditBuildingPopup> TryOpen(BuildingObject target)
    {
        var popup = await UIManager.Layers.World.GetPopup<ActivateEditBuildingPopup>();
        popup.Closed = () => target.Area.MoveBuilding(target, animateGridAppearing: false);
        popup.Open(target.Object);
        return popup;
    }

    /// <summary>Closes the popup and leaves the building where it is.</summary>
    public void Discard()
    {
        Closed = null;
        SimpleClose();
    }

    protected override void OnOpen(bool isReopening) => _slider.Value = _fillSliderTimer = 0;

    protected override void OnFrameUpdate()
    {
        if (IsClosing) return;
        if (_fillSliderTimer >= _duration) SimpleClose();
        else _slider.Value = (_fillSliderTimer += World.Clock.Delta) / _duration;
    }
}
