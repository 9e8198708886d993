using System.Numerics;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Minigames;
using Moxa.Engine;

namespace Game.Gameboard.Minigames;

/// <summary>The player picks up things that the cat has lost, one at each point. Meanwhile cats and buildings take no clicks.</summary>
public sealed class HogSearchRule(GameAreaObject area, IReadOnlyList<SceneObject> points, MinigameSearchPopup.Content popupContent)
    : IMinigameSearchRule
{
    /// <summary>Seconds until the camera has reached the points.</summary>
    private const float TimeToPoints = 0.6f;

    private readonly List<HogItemObject> _targets = [];
    private bool _isShown;

    /// <summary>What is still to be found.</summary>
    public IReadOnlyList<HogItemObject> Targets => _targets;
    public BubblePopup.Icon BubbleIcon => BubblePopup.Icon.Search;
    public MinigameSearchPopup.Content PopupContent => popupContent;

    public MinigameSearchCheck Check(SceneObject tapped)
    {
        if (_targets.Find(target => target.Object == tapped) is not { } found) return new(completed: false);
        _targets.Remove(found);
        found.RemoveFromArea(isClicked: true);
        return new(Completed: _targets.Count == 0, Fail: false);
    }

    public void Show()
    {
        _isShown = true;
        // The points were chosen when the cat first asked. Since then the player may have built there, or moved the camera.
        var middle = points.Select(point => point.Transform.Position).Aggregate(Vector3.Add) / points.Count;
        area.MoveIntoPlainSight(points, middle);
        GameManager.Instance.Cameras.StopFollowingTarget();
        GameManager.Instance.Cameras.TransitionToPosition(middle, TimeToPoints);
        SetCollidersActive(false);
        if (GameManager.GameSettings.GetTemplate<HogItemObject>() is not { } template) return;
        foreach (var point in points)
        {
            var target = area.CreateItemOnArea(template.Object).Get<HogItemObject>()!;
            target.Show(point, popupContent.TargetSprite);
            _targets.Add(target);
        }
    }

    public void Hide()
    {
        // Leave the colliders alone if this search isn't shown: they may be off for another cat's search.
        if (!_isShown) return;
        _isShown = false;
        SetCollidersActive(true);
        foreach (var target in _targets) target.RemoveFromArea(isClicked: false);
        _targets.Clear();
    }

    public void Dispose()
    {
        Hide();
        foreach (var point in points) point.Destroy();
    }

    private void SetCollidersActive(bool isActive)
    {
        foreach (var cat in area.Cats) cat.ChangeColliderActivity(isActive);
        foreach (var building in area.Buildings) building.ChangeColliderActivity(isActive);
    }
}
