namespace Game.Protobuf;

/// <summary>Knows the objects that stored data mentions by name.</summary>
public interface IProtoContext
{
    /// <summary>
    /// Hands the object known under the key to the setter: at once, when it becomes known, or never, but not twice.
    /// </summary>
    void GetReference<T>(Type type, string key, Action<T?> setter) where T : class;

    /// <summary>Makes an object known under a key, in place of an earlier one.</summary>
    void SetReference(string key, object? value);
}
