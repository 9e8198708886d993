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

/// <summary>Returns its object, such as an effect, to the pool after some time.</summary>
public sealed class PoolDestroyAfterTime : PoolObject
{
    private double _timeToDestroy;

    /// <summary>Seconds from the moment the object is enabled until it returns to the pool.</summary>
    [SceneField] public float DestroyDelay { get; set; }

    protected override void OnEnabled() => _timeToDestroy = World.Clock.Time + DestroyDelay;

    protected override void OnFrame(float seconds)
    {
        if (World.Clock.Time >= _timeToDestroy) GameManager.Instance.PoolManager.Put(Object);
    }
}
