namespace Game.Protobuf;

/// <summary>Knows the objects that stored data mentions by name.</summary>
public interface IProtoContext
{
    /// <summary>
    /// Calls the setter with the object known under the key: immediately, later when the object becomes known, or never. At most once.
    /// </summary>
    void GetReference<T>(Type type, string key, Action<T?> setter) where T : class;

    /// <summary>Makes an object known under a key, in place of an earlier one.</summary>
    void SetReference(string key, object? value);
}
