using Game.UI.ScenarioPopups;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.App.Scenarios.Highlights;

/// <summary>
/// Restricts the pointer during a highlight: it reaches either a part of a screen, through the hole of the spotlight, or what the
/// tutorial's camera sees.
/// </summary>
public sealed class Raycaster2d3dMediator : Component
{
    public enum TypeRaycaster { Empty, Raycast2D, Raycast3D }

    private Action<bool>? _block3DRaycaster;
    private TutorProjectorPopup _2dRaycasterManager = null!;
    private (SceneObject Object, bool IsBlocked)? _target2D;

    public TypeRaycaster Type { get; private set; }

    /// <param name="block3DRaycaster">
    /// Called with true when the overlay has to keep the pointer from reaching the scene, and with false when not.
    /// </param>
    public void InitBlock3DRaycaster(TutorProjectorPopup spotlight, Action<bool> block3DRaycaster) =>
        (_2dRaycasterManager, _block3DRaycaster) = (spotlight, block3DRaycaster);

    public void SetRaycast2DTarget(SceneObject target, bool blockRaycast)
    {
        Reset3DTarget();
        if (_target2D == (target, blockRaycast)) return;
        (Type, _target2D) = (TypeRaycaster.Raycast2D, (target, blockRaycast));
        _2dRaycasterManager.Open(target, blockRaycast);
        _2dRaycasterManager.SetColor(Color.Black.WithAlpha(0));
    }

    public void Reset2DTarget()
    {
        if (Type != TypeRaycaster.Raycast2D) return;
        _2dRaycasterManager.SimpleClose();
        (Type, _target2D) = (TypeRaycaster.Empty, null);
    }

    public void SetRaycast3DTarget(bool blockRaycast)
    {
        Reset2DTarget();
        _block3DRaycaster?.Invoke(blockRaycast);
        if (Type == TypeRaycaster.Raycast3D) return;
        Type = TypeRaycaster.Raycast3D;
        Raycaster3DManager.Instance.ChangeActivity(isTutorial: true);
    }

    public void Reset3DTarget()
    {
        if (Type != TypeRaycaster.Raycast3D) return;
        Type = TypeRaycaster.Empty;
        Raycaster3DManager.Instance.ChangeActivity(isTutorial: false);
        _block3DRaycaster?.Invoke(false);
    }
}
