using Moxa.Engine;

namespace Game.Pools;

/// <summary>
/// A pool of copies of one template. Copies that aren't in use are children of the pool's object. That object is inactive, which makes the
/// copies inactive, too.
/// </summary>
public sealed class PoolCollection : Component
{
    private string _key = "";
    /// <summary>The template. Null if an active object of the scene serves as the template: that object is then the first child.</summary>
    private SceneObject? _asset;

    public bool IsInitialized => _key != "";

    private int FirstParked => _asset is null ? 1 : 0;

    public void Initialize(string key, SceneObject reference)
    {
        if (IsInitialized)
            throw new InvalidOperationException($"Attempt to reinnitialize pool collection. Old key'{_key}' => New key'{key}'");
        _key = key;
        // An inactive object can be copied as it is. An active one is part of the scene: move it into the pool to be the template.
        if (reference.ActiveSelf)
        {
            reference.SetActive(false);
            reference.Name += "_reference";
            reference.Transform.SetParent(Transform);
            reference.Transform.SetAsFirstSibling();
        }
        else _asset = reference;
        Object.SetActive(false);
    }

    public SceneObject Get()
    {
        if (Transform.Children.Count <= FirstParked) return CreateInstance();
        var parked = Transform.Children[FirstParked];
        parked.SetParent(null);
        return parked.Object;
    }

    public void Put(SceneObject? instance)
    {
        if (instance is not { IsAlive: true })
            throw new ArgumentNullException(nameof(instance), $"Cannot put null instance to pool connection '{Object.Name}'");
        instance.Transform.SetParent(Transform);
    }

    public SceneObject CreateInstance()
    {
        var template = _asset ?? (Transform.Children.Count > 0 ? Transform.Children[0].Object : null);
        if (template is not { IsAlive: true })
            throw new InvalidOperationException($"Cannot find reference for pool connection '{Object.Name}'");
        var instance = template.Copy();
        instance.GetOrAdd<PoolObject>().Initialize(this);
        instance.SetActive(true);
        return instance;
    }
}
