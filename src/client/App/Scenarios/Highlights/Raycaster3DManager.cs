namespace Game.App.Scenarios.Highlights;

/// <summary>Switches what the pointer can hit when a highlight in the scene begins or ends.</summary>
public sealed class Raycaster3DManager
{
    private readonly List<IRaycasterSupervisor> _raycasterSupervisors = [new GraphicRaycasterSupervisor()];

    public static Raycaster3DManager Instance { get; } = new();

    public void Register(IRaycasterSupervisor supervisor) => _raycasterSupervisors.Add(supervisor);
    public void Unregister(IRaycasterSupervisor supervisor) => _raycasterSupervisors.Remove(supervisor);

    public void ChangeActivity(bool isTutorial)
    {
        foreach (var supervisor in _raycasterSupervisors) supervisor.ChangeActivity(isTutorial);
    }
}
