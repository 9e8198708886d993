namespace Game.Managers;

/// <summary>Does one job for the whole game, as long as it runs.</summary>
public interface IManager
{
    /// <summary>Finds the managers before it in <see cref="GameManager.Managers"/> ready, and none behind it.</summary>
    void Initialize();
    void FrameUpdate();
    void Shutdown();

    /// <param name="hasPause">True when the player turns away, false when they come back.</param>
    void Pause(bool hasPause);
}

/// <summary>A manager that says only what it does.</summary>
public abstract class ManagerBase : IManager
{
    public void Initialize() => OnInitialize();
    public void FrameUpdate() => OnFrameUpdate();
    public void Shutdown() => OnRelease();
    public void Pause(bool hasPause) => OnPause(hasPause);

    protected virtual void OnInitialize() { }
    protected virtual void OnFrameUpdate() { }
    protected virtual void OnRelease() { }
    protected virtual void OnPause(bool hasPause) { }
}
