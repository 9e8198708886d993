using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.App.Scenarios.Highlights;

/// <summary>Switches what the pointer can hit while a highlight in the scene is active.</summary>
public interface IRaycasterSupervisor
{
    void ChangeActivity(bool isTutorial);
}

/// <summary>During a highlight in the scene, makes the pointer ignore all screens except the tutorial's own.</summary>
internal sealed class GraphicRaycasterSupervisor : IRaycasterSupervisor
{
    public void ChangeActivity(bool isTutorial)
    {
        for (var layer = UIManager.Layers.World; layer < UIManager.Layers.Count; layer++)
            GameManager.Instance?.UI.BlockRaycast(layer, isTutorial && layer != UIManager.Layers.Tutorial);
    }
}

/// <summary>
/// Enables or disables its object's <see cref="PointerCamera"/>. During a highlight in the scene, the pointer hits objects only through the
/// tutorial's camera, and at other times only through the other cameras.
/// </summary>
public sealed class PhysicRaycasterSupervisor : Component, IRaycasterSupervisor
{
    [SceneField] private bool _isTutorialLayer;

    public void ChangeActivity(bool isTutorial) => Object.Get<PointerCamera>()!.Enabled = isTutorial == _isTutorialLayer;

    protected override void OnCreated() => Raycaster3DManager.Instance.Register(this);
    protected override void OnDestroyed() => Raycaster3DManager.Instance.Unregister(this);
}
