using Game.Protobuf;

namespace Shared.Models;

/// <summary>Answers what stored games refer to: a few live objects by their keys, and else the design data.</summary>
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
