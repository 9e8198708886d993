namespace Shared.Models;

/// <summary>The design data of one version: every record by its name.</summary>
public interface IModelDatabase
{
    string? ModelVersion { get; }

    T? GetModel<T>(string name) where T : class;

    /// <summary>Calls the setter with the record: immediately, or as soon as it is loaded.</summary>
    void GetModel<T>(string key, Action<T?> setter) where T : class;
}
