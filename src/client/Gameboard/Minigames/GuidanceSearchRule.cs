using Game.App.Scenarios.Actors;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Minigames;
using Moxa.Engine;

namespace Game.Gameboard.Minigames;

/// <summary>The player has to click a certain cat or building. Any building of the same model will do.</summary>
public sealed class GuidanceSearchRule(SceneObject target, BubblePopup.Icon bubbleIcon, MinigameSearchPopup.Content popupContent)
    : IMinigameSearchRule
{
    /// <summary>The slots that tell scripts the key of the target's title, and the target's object.</summary>
    public const string TargetIdSlot = "GuidanceSearchRule#targetId", TargetSlot = "GuidanceSearchRule#target";

    private bool _isShown;

    public SceneObject Target => target;
    public BubblePopup.Icon BubbleIcon => bubbleIcon;
    public MinigameSearchPopup.Content PopupContent => popupContent;

    public MinigameSearchCheck Check(SceneObject tapped)
    {
        var isFound = target.GetCatObject() is { } cat ? tapped.GetCatObject()?.Unit.Data == cat.Unit.Data
            : target.GetBuildingObject() is { } building ? tapped.GetBuildingObject()?.Item == building.Item
            : throw new InvalidOperationException("Unsupported minigame target!");
        if (isFound) GameManager.UiSettings.FxSettings.FindFX.PlayInFrontOf(tapped.Transform.Position);
        return new(isFound);
    }

    public void Show()
    {
        _isShown = true;
        var storage = ScenarioActor.Context?.Storage;
        storage?.SetValue(TargetIdSlot, popupContent.ReplacementText);
        storage?.SetValue(TargetSlot, target);
        target.GetCatObject()?.IsSought = true;
    }

    public void Hide()
    {
        // Leave the slots alone if this search isn't shown: another cat's search may be using them.
        if (!_isShown) return;
        _isShown = false;
        target.GetCatObject()?.IsSought = false;
        var storage = ScenarioActor.Context?.Storage;
        storage?.ClearValue(TargetIdSlot);
        storage?.ClearValue(TargetSlot);
    }

    public void Dispose() => Hide();
}
