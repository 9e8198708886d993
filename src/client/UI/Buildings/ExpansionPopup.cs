using System.Numerics;
using Game.Gameboard;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Buildings.Indicators;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Area;
using Shared.GameArea.Items;
using Shared.Platform.Logger;

namespace Game.UI.Buildings;

/// <summary>
/// Stands over the next expansion. Counts the items that were found for the expansion, and then shows a button that unlocks it.
/// </summary>
[Popup(nameof(ExpansionPopup), PopupPriority.Common, false)]
public sealed class ExpansionPopup : GamePopup
{
    [SceneField] private RectTransform _content = null!;
    [SceneField] private ThTargetCounter _counterObject = null!;
    [SceneField] private SceneObject _unlockButton = null!;

    private Expansion _expansion = null!;
    private ThTargetCounter _counter = null!;
    /// <summary>Whether there are enough items to unlock the expansion, and the player has seen the last one land.</summary>
    private bool _isFinished;

    public static async Task<ExpansionPopup> TryOpen(DarknessObject darkness)
    {
        var popup = await UIManager.Layers.World.GetPopup<ExpansionPopup>();
        popup._expansion = darkness.Expansion;
        popup.Open(darkness.Object);
        return popup;
    }

    public IFlyingItemConsumer? GetConsumer(Item item) => _counter.Item == item ? _counter : null;

    /// <summary>Tells the player which items unlock the expansion, and where to find them.</summary>
    public void Explain() => FlyingTextPopup.OpenPopup(
        TextParams.Format("requirement.expansion.unlock.", "id", _expansion.Data.Name), isRefusal: false);

    public void HandleUnlock()
    {
        if (GameManager.Instance.StateProcessor.Update(new Expansion.Unlock()) is not { } unlock) return;
        if (unlock.Expansion != _expansion)
        {
            Log.Error($"Unlocked incorrect expansion ({unlock.Expansion?.Data.Name}), should be {_expansion.Data.Name}");
            return;
        }
        SimpleClose();
        _expansion.GetDarknessObject()?.SetIntensity(DarknessObject.Intensity.None, immediately: false).HandleErrors();
    }

    protected override void OnOpen(bool isReopening)
    {
        Object.Name = $"{nameof(ExpansionPopup)}{_expansion.Id}";
        _counter = _content.SetupItems([_expansion], _counterObject)[0];
        SetFinished(_expansion.IsFinished);
    }

    protected override void OnFrameUpdate()
    {
        if (!IsOpened) return;
        // Hide the counter while a building shows its name and buttons, because these often appear in the same place.
        var hasButtons = World.Active<BuildingActionButtonsPopup>().Count + World.Active<BuildingEditButtonsPopup>().Count > 0;
        SetVisible(_content.Object, !hasButtons);
        SetVisible(_unlockButton, !hasButtons);
        if (_isFinished) return;
        _counter.Animate(World.Clock.Delta);
        if (!_counter.InProcess && _expansion.IsFinished) SetFinished(true);
    }

    /// <summary>Also moves the popup above the bubble of a building that is in the same place.</summary>
    protected override Vector2 KeepClear(Vector2 place, Rect rect)
    {
        foreach (var building in World.Active<BuildingsIndicatorPopup>())
            if (building.IsOverRoof && building.Area is var bubble && bubble.Overlaps(new(place + rect.Min, place + rect.Max)))
                place.Y = bubble.Max.Y - rect.Min.Y;
        return base.KeepClear(place, rect);
    }

    private static void SetVisible(SceneObject part, bool isVisible)
    {
        var group = part.Get<CanvasGroup>()!;
        (group.Alpha, group.TakesHits) = (isVisible ? 1 : 0, isVisible);
    }

    // _content itself stays active, because scripts look for that object by name when they resume after a restart.
    private void SetFinished(bool isFinished)
    {
        _isFinished = isFinished;
        _counter.Object.SetActive(!isFinished);
        _unlockButton.SetActive(isFinished);
    }
}
