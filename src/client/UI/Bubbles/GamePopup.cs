using System.Numerics;
using Game.Gameboard;
using Game.GameCamera;
using Game.Managers;
using Game.Sound;
using Game.Utility;
using Moxa.Engine;

namespace Game.UI.Bubbles;

/// <summary>Hangs over something in the town and goes with it, a little smaller when the player looks from afar.</summary>
public abstract class GamePopup : Popup
{
    private const float SmallestScale = 0.6f;

    private bool _isPopupPoint;

    public Transform? Target { get; private set; }

    /// <summary>How far above a target it hangs that has no point for popups.</summary>
    protected virtual Vector3 WorldOffset => new(0, 2, 0);

    public void Open(SceneObject target)
    {
        Target = target.GetInteractableTransform(out _isPopupPoint);
        UpdatePosition();
        Open();
    }

    /// <summary>Who goes back doesn't mean what hangs in the town.</summary>
    public override void OnBackButton() { }

    protected override void PlayDefaultOpenSound() => Play(SoundGeneralHolder.Instance?.ShowBubble);
    protected override void PlayDefaultCloseSound() { }

    protected override void OnLateFrame(float seconds) => UpdatePosition();

    protected virtual void UpdatePosition()
    {
        if (Target is not { IsAlive: true } || CameraManager.MainCamera is not { } camera) return;
        Rect.AnchoredPosition = camera.PointOnCanvas(_isPopupPoint ? Target.Position : Target.Position + WorldOffset);
        var scale = float.Lerp(1, SmallestScale, GameManager.Instance.Cameras.CameraViewDistanceNormalized);
        Transform.LocalScale = new(scale, scale, 1);
    }
}
