using System.Collections.Concurrent;
using Shared.Models;

namespace Moxa.Server;

/// <summary>
/// The newest version of the design data, and older ones. A client that was running before an update of the server goes on with the
/// version that it has loaded.
/// </summary>
internal sealed class DesignVersions(PlayerStore store, IModelDatabase newest)
{
    private readonly ConcurrentDictionary<string, IModelDatabase> _older = new();

    public IModelDatabase Newest => newest;

    /// <returns>This version, or the newest when the server doesn't have it.</returns>
    public IModelDatabase Find(string? version) =>
        version is null || version == newest.ModelVersion ? newest : _older.GetOrAdd(version, Load);

    private IModelDatabase Load(string version) =>
        store.FindDesign(version) is { } package && ModelDatabase.FromBytes(package) is { ModelVersion: not null } design ? design : newest;
}
