using System.Collections.Concurrent;

namespace Shared.Platform.Execution;

/// <summary>
/// Changes that any thread wants made to a collection; its one reader takes them over just before it walks the collection.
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
