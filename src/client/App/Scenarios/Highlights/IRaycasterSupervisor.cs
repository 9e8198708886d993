using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Input;

namespace Game.App.Scenarios.Highlights;

/// <summary>Switches something that the pointer can hit for as long as a highlight in the scene has the pointer.</summary>
public interface IRaycasterSupervisor
{
    void ChangeActivity(bool isTutorial);
}

/// <summary>Lets the pointer through all screens but the tutorial's own.</summary>
internal sealed class GraphicRaycasterSupervisor : IRaycasterSupervisor
{
    public void ChangeActivity(bool isTutorial)
    {
        for (var layer = UIManager.Layers.World; layer < UIManager.Layers.Count; layer++)
            GameManager.Instance?.UI.BlockRaycast(layer, isTutorial && layer != UIManager.Layers.Tutorial);
    }
}

/// <summary>Stands beside a camera: either the tutorial's is hit, or all others.</summary>
public sealed class PhysicRaycasterSupervisor : Component, IRaycasterSupervisor
{
    [SceneField] private bool _isTutorialLayer;

    public void ChangeActivity(bool isTutorial) => Object.Get<PointerCamera>()!.Enabled = isTutorial == _isTutorialLayer;

    protected override void OnCreated() => Raycaster3DManager.Instance.Register(this);
    protected override void OnDestroyed() => Raycaster3DManager.Instance.Unregister(this);
}
