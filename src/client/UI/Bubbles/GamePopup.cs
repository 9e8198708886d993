using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Space;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Bubbles;

/// <summary>A popup that follows an object in the town, and gets a little smaller as the player zooms out.</summary>
public abstract class GamePopup : Popup
{
    private const float SmallestScale = 0.6f;

    /// <summary>The popup's visible size, if its own rectangle is larger or smaller.</summary>
    [SceneField] private Vector2 _room;

    private Detour _detour;
    private float _secondsSinceUpdate;

    public Transform? Target { get; private set; }

    /// <summary>Whether the target is a point made for popups, and not a whole object.</summary>
    public bool IsPopupPoint { get; private set; }

    /// <summary>The scale of popups in the town: 1 when the camera is near, and less as the player zooms out.</summary>
    internal static Vector3 ZoomScale =>
        new(new Vector2(float.Lerp(1, SmallestScale, GameManager.Instance.Cameras.CameraViewDistanceNormalized)), 1);

    /// <summary>The area that must not cover the HUD, relative to the popup's place.</summary>
    protected virtual Rect Body
    {
        get
        {
            var size = _room == Vector2.Zero ? Rect.Size : _room;
            return new(-Rect.Pivot * size, (Vector2.One - Rect.Pivot) * size);
        }
    }

    /// <summary>The area of the canvas that the popup covers.</summary>
    internal Rect Area
    {
        get
        {
            var (place, body, scale) = (Rect.AnchoredPosition, Body, Transform.LocalScale.X);
            return new(place + body.Min * scale, place + body.Max * scale);
        }
    }

    /// <summary>The popup's offset from a target that has no point for popups.</summary>
    protected virtual Vector3 WorldOffset => new(0, 2, 0);

    public virtual void Open(SceneObject target)
    {
        Attach(target);
        Open();
    }

    public override void DebugOpen() => FlyingTextPopup.OpenPopup(TextParams.Format("Not supported in debug mode!"));

    /// <summary>The back button closes screens, but not popups in the town.</summary>
    public override void OnBackButton() { }

    /// <summary>Changes the target, whether the popup is open or not.</summary>
    protected void Attach(SceneObject target)
    {
        Target = target.GetInteractableTransform(out var isPopupPoint);
        IsPopupPoint = isPopupPoint;
        _secondsSinceUpdate = float.PositiveInfinity;
        UpdatePosition();
    }

    protected override void PlayDefaultOpenSound() => Play(SoundGeneralHolder.Instance?.ShowBubble);
    protected override void PlayDefaultCloseSound() { }

    protected override void OnLateFrame(float seconds)
    {
        _secondsSinceUpdate = seconds;
        UpdatePosition();
    }

    protected virtual void UpdatePosition()
    {
        if (Target is not { IsAlive: true } || CameraManager.MainCamera is not { } camera) return;
        Transform.LocalScale = ZoomScale;
        Rect.AnchoredPosition = FindRoom(camera.PointOnCanvas(IsPopupPoint ? Target.Position : Target.Position + WorldOffset));
    }

    /// <summary>Returns where to show the popup for a target at this place: clear of the HUD, or off the screen if the target is.</summary>
    protected virtual Vector2 FindRoom(Vector2 target)
    {
        var (edge, body, scale) = (World.Canvases.Size / 2, Body, Transform.LocalScale.X);
        var clear = new Rect(-edge, edge).Contains(target)
            ? KeepClear(target, new(body.Min * scale, body.Max * scale))
            : target;
        return _detour.Follow(target, clear, _secondsSinceUpdate);
    }

    /// <summary>
    /// Moves a place until a rectangle around it is clear of obstacles such as the HUD. The rectangle is given relative to the place.
    /// </summary>
    protected virtual Vector2 KeepClear(Vector2 place, Rect rect) => HudObstacle.KeepClear(World, place, rect);
}
