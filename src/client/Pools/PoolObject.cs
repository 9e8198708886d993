using Game.Managers;
using Moxa.Engine;

namespace Game.Pools;

public enum PoolObjectLifetime { Infinite, FixedTime }

/// <summary>Every pooled object has this component, which remembers its collection.</summary>
public class PoolObject : Component
{
    public PoolCollection? Collection { get; private set; }
    [SceneField] public PoolObjectLifetime LifetimeInPool { get; set; }
    [SceneField] public float LifetimeDurationInPoolSec { get; set; }

    public void Initialize(PoolCollection collection) => Collection = collection;
}

/// <summary>An effect that is over after a while. It goes back to its pool by itself.</summary>
public sealed class PoolDestroyAfterTime : PoolObject
{
    private double _timeToDestroy;

    /// <summary>Seconds.</summary>
    [SceneField] public float DestroyDelay { get; set; }

    protected override void OnEnabled() => _timeToDestroy = World.Clock.Time + DestroyDelay;

    protected override void OnFrame(float seconds)
    {
        if (World.Clock.Time >= _timeToDestroy) GameManager.Instance.PoolManager.Put(Object);
    }
}
