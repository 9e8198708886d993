using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.UI.Bubbles;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.Buildings.Indicators;

/// <summary>
/// Shows over a building what it needs. While the building is off the screen, shows a pointer to it at the screen's edge.
/// </summary>
[Popup(nameof(BuildingsIndicatorPopup))]
public sealed class BuildingsIndicatorPopup : GamePopup
{
    private const float BubbleWidth = 104;
    /// <summary>The size of the label below the bubble that shows an upgrade's remaining time.</summary>
    private const float TimeWidth = 176, TimeHeight = 32;
    /// <summary>The least distance between the centres of two pointers.</summary>
    private const float PointerSpacing = 76;
    /// <summary>The most steps that a pointer moves aside. A step is half of <see cref="PointerSpacing"/>.</summary>
    private const int PointerSteps = 10;

    [SceneField] private SceneObject _pointer = null!;
    /// <summary>The arrow, which points to the right when it isn't rotated.</summary>
    [SceneField] private RectTransform _arrow = null!;
    [SceneField] private Image _pointerImage = null!;
    [SceneField] private List<Indicator> _indicators = [];

    private BuildingIndicatorsState? _state;
    private BuildingObject _buildingObject = null!;
    private bool _isPointerShown;

    /// <summary>Whether the indicator is hidden, because another popup, such as the building's buttons, takes its place.</summary>
    public bool IsHidden { get; set; }

    public bool CanBeShown => _state is not null && !IsHidden && _buildingObject.Unit is { IsDestroyed: false, IsBlocked: false };

    /// <summary>Whether an indicator is shown over the building, and not a pointer at the screen's edge.</summary>
    public bool IsOverRoof => CanBeShown && !_isPointerShown && _state!.GetActualIndicatorsContent() is not null;

    /// <summary>How far from the middle of the screen a pointer can be without being cut off.</summary>
    private Vector2 PointerReach => (World.Canvases.Size - _arrow.Size) / 2;

    /// <summary>Only the bar of a construction takes the popup's whole width.</summary>
    protected override Rect Body => _isPointerShown ? new(-_arrow.Size / 2, _arrow.Size / 2) : _state?.GetActualIndicatorsContent() switch
    {
        UpgradeProgressIndicatorContent { IsCompleted: false } => base.Body,
        ExtractionProgressIndicatorContent { State.IsUnderConstruction: true } =>
            new(-TimeWidth / 2, -TimeHeight, TimeWidth, base.Body.Height + TimeHeight),
        _ => new(-BubbleWidth / 2, 0, BubbleWidth, base.Body.Height),
    };

    public static async Task<BuildingsIndicatorPopup> TryOpen(BuildingObject building)
    {
        var popup = await UIManager.Layers.World.GetPopup<BuildingsIndicatorPopup>();
        popup.Object.Name = building.Item.Name + "Indicator";
        (popup._buildingObject, popup._state) = (building, CreateStateIndicator(building));
        popup.Open(building.Object);
        return popup;
    }

    public static BuildingIndicatorsState? CreateStateIndicator(BuildingObject building) => building.Item switch
    {
        { ItemCategory: ItemCategory.CatHouse, Name: "HouseRoundTable" } => null,
        { ItemCategory: ItemCategory.CatHouse or ItemCategory.HealingTent or ItemCategory.TrainingGround } =>
            new BuildingSimpleIndicatorsState(building),
        { ItemCategory: ItemCategory.TownHall } => new TownHallIndicatorsState(building),
        { ItemCategory: ItemCategory.Extraction } => new ExtractionIndicatorsState(building),
        { ItemCategory: ItemCategory.Storage or ItemCategory.Warehouse } => new StorageIndicatorsState(building),
        { ItemCategory: ItemCategory.Museum } => new MuseumIndicatorsState(building),
        _ => null,
    };

    /// <summary>
    /// Converts a place in the town to a pixel. A place behind the camera is first moved just in front of it, so that left stays left.
    /// </summary>
    public static Vector2 WorldToScreenPointProjected(Camera camera, Vector3 place)
    {
        var forward = camera.Transform.Forward;
        var depth = Vector3.Dot(forward, place - camera.Transform.Position);
        return camera.WorldToScreen(depth > 0 ? place : place - forward * (depth * 1.01f)).AsVector2();
    }

    protected override void OnOpen(bool isReopening)
    {
        foreach (var indicator in _indicators) indicator.Setup(_state?.GetIndicatorsContent() ?? []);
        OnFrameUpdate();
    }

    protected override void OnFrameUpdate()
    {
        var canBeShown = CanBeShown;
        var pointerSprite = canBeShown && _isPointerShown ? _state!.GetPointerSprite() : null;
        _pointer.SetActive(pointerSprite is not null);
        if (pointerSprite is not null) _pointerImage.Sprite = pointerSprite;
        var actual = canBeShown && !_isPointerShown ? _state!.GetActualIndicatorsContent() : null;
        foreach (var indicator in _indicators) indicator.UpdateVisibility(actual);
    }

    protected override void UpdatePosition()
    {
        if (!CanBeShown || Target is not { IsAlive: true } || CameraManager.MainCamera is not { } camera) return;
        var place = World.Canvases.FromPixels(WorldToScreenPointProjected(camera, Target.Position)).AsVector2();
        var (distance, half) = (Vector2.Abs(place), World.Canvases.Size / 2);
        var wasPointerShown = _isPointerShown;
        _isPointerShown = distance.X > half.X || distance.Y > half.Y;
        if (_isPointerShown != wasPointerShown) OnFrameUpdate();
        if (!_isPointerShown)
        {
            base.UpdatePosition();
            return;
        }
        if (!_pointer.ActiveSelf) return;
        // Place the pointer on the line from the middle of the screen to the building, as far out as the whole arrow fits.
        var reach = PointerReach / distance;
        Transform.LocalScale = Vector3.One;
        Rect.AnchoredPosition = FindRoom(place * MathF.Min(reach.X, reach.Y));
        _arrow.LocalEuler = new(0, 0, float.RadiansToDegrees(MathF.Atan2(place.Y, place.X)));
    }

    /// <summary>
    /// A pointer also keeps clear of the pointers that were placed before it: it takes the nearest free place along the edge of the screen.
    /// </summary>
    protected override Vector2 KeepClear(Vector2 place, Rect rect)
    {
        var clear = base.KeepClear(place, rect);
        if (!_isPointerShown) return clear;
        var reach = PointerReach;
        var toEdge = reach - Vector2.Abs(place);
        var alongEdge = (toEdge.X < toEdge.Y ? Vector2.UnitY : Vector2.UnitX) * (PointerSpacing / 2);
        // The steps are 1, -1, 2, -2 and so on.
        for (var step = 1; step <= PointerSteps && IsTaken(clear); step = step > 0 ? -step : 1 - step)
            clear = base.KeepClear(Vector2.Clamp(place + alongEdge * step, -reach, reach), rect);
        return clear;
    }

    private bool IsTaken(Vector2 place)
    {
        foreach (var other in World.Active<BuildingsIndicatorPopup>())
        {
            if (other == this) break;
            if (other._pointer.ActiveSelf && Vector2.Distance(other.Rect.AnchoredPosition, place) < PointerSpacing) return true;
        }
        return false;
    }
}
