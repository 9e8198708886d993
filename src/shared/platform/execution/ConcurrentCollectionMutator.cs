using System.Collections.Concurrent;

namespace Shared.Platform.Execution;

/// <summary>
/// Queues changes to a collection from any thread. The collection's only reader applies them just before it enumerates the collection.
/// </summary>
public sealed class ConcurrentCollectionMutator<TItem>
{
    private readonly ConcurrentQueue<Mutation> _pendingMutations = new();

    public void Add(TItem item) => _pendingMutations.Enqueue(new Mutation(item, true));
    public void Remove(TItem item) => _pendingMutations.Enqueue(new Mutation(item, false));

    public void ApplyMutation(ICollection<TItem> target)
    {
        while (_pendingMutations.TryDequeue(out var mutation))
        {
            if (mutation.ExistenceFlag) target.Add(mutation.Item);
            else target.Remove(mutation.Item);
        }
    }

    private readonly record struct Mutation(TItem Item, bool ExistenceFlag);
}
