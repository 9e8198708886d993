using Game.Managers;
using Moxa.Engine;
using Shared.Platform.Logger;

namespace Game.Pools;

/// <summary>Reuses objects that come and go all the time, such as footprints and sparks.</summary>
public sealed class PoolManager(World world) : ManagerBase
{
    private readonly Dictionary<string, PoolCollection> _pool = [];
    private SceneObject? _root;

    /// <summary>Returns a copy of the template. Templates with the same name share one pool.</summary>
    public SceneObject Get(SceneObject template)
    {
        var collection = GetPoolCollection(template.Name);
        if (!collection.IsInitialized) collection.Initialize(template.Name, template);
        return collection.Get();
    }

    /// <summary>Returns a copy of the template that was preloaded under a key.</summary>
    public SceneObject? Get(string key)
    {
        if (HasPoolCollection(key)) return _pool[key].Get();
        Log.Error($"Cannot find pool collection {(string.IsNullOrEmpty(key) ? "empty" : key)}");
        return null;
    }

    /// <summary>Returns an object to its pool. An object that comes from no pool is destroyed.</summary>
    public void Put(SceneObject? instance)
    {
        if (instance is not { IsAlive: true }) return;
        if (instance.Get<PoolObject>()?.Collection is { IsAlive: true } collection && collection.Object.Parent == _root)
            collection.Put(instance);
        else instance.Destroy();
    }

    public void Preload(string key, SceneObject? reference)
    {
        if (reference is null || string.IsNullOrEmpty(key))
            throw new ArgumentException("Cannot create pool collection for null object or empty key");
        GetPoolCollection(key).Initialize(key, reference);
    }

    public bool HasPoolCollection(string key) => !string.IsNullOrEmpty(key) && _root is { IsAlive: true } && _pool.ContainsKey(key);
    public bool IsInPoolCollection(string key) => HasPoolCollection(key);

    public void ClearPool()
    {
        _pool.Clear();
        _root?.Destroy();
        _root = null;
    }

    /// <summary>The pool for a key. If there is none, creates a pool that has no template yet.</summary>
    public PoolCollection GetPoolCollection(string key)
    {
        if (_root is not { IsAlive: true })
        {
            // The root was destroyed with its scene, and so was everything in it.
            _pool.Clear();
            _root = world.Create("Pooled objects");
        }
        if (!_pool.TryGetValue(key, out var collection))
            _pool.Add(key, collection = world.Create("Uninitialized", _root).Add<PoolCollection>());
        return collection;
    }
}
