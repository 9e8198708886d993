using System.Collections.Concurrent;
using Shared.Models;

namespace Moxa.Server;

/// <summary>
/// The design data in its newest and its older versions. A game that is being played keeps the version with which it began.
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
