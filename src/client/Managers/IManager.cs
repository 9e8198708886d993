namespace Game.Managers;

/// <summary>Does one job for the whole game, from the game's start to its end.</summary>
public interface IManager
{
    /// <summary>Called in the order of <see cref="GameManager.Managers"/>: only the managers before this one are ready.</summary>
    void Initialize();
    void FrameUpdate();
    void Shutdown();

    /// <param name="hasPause">True when the window is minimised, false when it is restored.</param>
    void Pause(bool hasPause);
}

/// <summary>A base class whose methods do nothing, so that a manager overrides only those that it needs.</summary>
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
