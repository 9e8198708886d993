using Game.Protobuf;

namespace Shared.Models;

/// <summary>Finds the objects that stored games refer to: a few live ones by their keys, all others in the design data.</summary>
public sealed class ModelProtoContext(IModelDatabase models) : IProtoContext
{
    private readonly Dictionary<string, object?> _references = new()
    {
        [nameof(ModelDatabase)] = models,
        [nameof(IModelDatabase)] = models,
    };

    public void SetReference(string key, object? value) => _references[key] = value;

    public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class
    {
        if (_references.TryGetValue(key, out var value)) setter((T?)value);
        else models.GetModel(key, setter);
    }
}
