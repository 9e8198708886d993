using System.Collections.Concurrent;
using Shared.Models;

namespace Moxa.Server;

/// <summary>The design data, and what was served before it: a game that is being played goes on with what it began with.</summary>
internal sealed class DesignShelf(PlayerStore store, IModelDatabase newest)
{
    private readonly ConcurrentDictionary<string, IModelDatabase> _older = new();

    public IModelDatabase Newest => newest;

    /// <returns>The newest when there is nothing better.</returns>
    public IModelDatabase Find(string? version) =>
        version is null || version == newest.ModelVersion ? newest : _older.GetOrAdd(version, Load);

    private IModelDatabase Load(string version) =>
        store.FindDesign(version) is { } package && ModelDatabase.FromBytes(package) is { ModelVersion: not null } design ? design : newest;
}
