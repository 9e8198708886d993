using System.Numerics;
using Game.GameCamera;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Bubbles;

/// <summary>On which side of its target an arrow stands.</summary>
public enum HighlightPosition { Left, Right, Top, Bottom }

/// <summary>An arrow that points at a part of a screen, or follows something in the town.</summary>
[Popup(nameof(HighlightPopup))]
public sealed class HighlightPopup : Popup
{
    /// <summary>
    /// An arrow in the town stands above its target. It changes sides if the target is nearer to the left, right or upper edge of the
    /// screen than this share of the screen's size.
    /// </summary>
    private const float Edge = 0.2f;

    [SceneField] private RectTransform _arrowElementRoot = null!;
    [SceneField] private RectTransform _arrowElement = null!;

    private Transform? _target;

    public void Open(Transform target, HighlightPosition orientation)
    {
        Open();
        Place(PixelOf(target), orientation);
        _arrowElementRoot.Object.SetActive(true);
        _target = target is RectTransform ? null : target;
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_target is not { IsAlive: true }) return;
        var pixel = PixelOf(_target);
        Place(pixel, (pixel / World.Screen.Size) switch
        {
            { X: < Edge } => HighlightPosition.Right,
            { X: > 1 - Edge } => HighlightPosition.Left,
            { Y: < 1 - Edge } => HighlightPosition.Top,
            _ => HighlightPosition.Bottom,
        });
    }

    private static Vector2 PixelOf(Transform target) => target is RectTransform || CameraManager.MainCamera is not { } camera
        ? target.GetCenterOfRectTransformInScreenSpace()
        : camera.PointOnScreen(target.Position);

    private void Place(Vector2 pixel, HighlightPosition orientation)
    {
        var (side, angle) = orientation switch
        {
            HighlightPosition.Left => (-Vector2.UnitX, 270),
            HighlightPosition.Right => (Vector2.UnitX, 90),
            HighlightPosition.Top => (Vector2.UnitY, 180),
            HighlightPosition.Bottom => (-Vector2.UnitY, 0),
            _ => throw new ArgumentOutOfRangeException(nameof(orientation)),
        };
        var arrow = _arrowElement.Size * World.Canvases.Scale;
        pixel = Vector2.Clamp(pixel, new(0, arrow.X), World.Screen.Size - arrow);
        _arrowElementRoot.AnchoredPosition = World.Canvases.FromPixels(pixel).AsVector2() + side * _arrowElementRoot.Size;
        _arrowElementRoot.LocalEuler = new(0, 0, angle);
        _arrowElementRoot.LocalScale = GamePopup.ZoomScale;
    }
}
