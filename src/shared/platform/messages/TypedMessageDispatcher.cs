using System.Collections.Concurrent;
using Shared.Platform.Logger;
using Shared.Utilities;

namespace Shared.Platform.Messages;

/// <summary>
/// Passes a message immediately to the listeners of its own type, then of its interfaces, and then of its base types. Listeners can be
/// added and removed on any thread, also by a listener. Only one thread at a time may dispatch messages.
/// </summary>
public sealed class TypedMessageDispatcher : ITypedMessageDispatcher
{
    private readonly ConcurrentDictionary<Type, ListenerSet> _listeners = new();

    public void AddListener<TMsg>(ITypedMessageListener<TMsg> listener) =>
        _listeners.GetOrAdd(typeof(TMsg), static _ => new ListenerSet())
            .Change(new Mutation(listener, message => listener.HandleMessage((TMsg)message)));

    public void RemoveListener<TMsg>(ITypedMessageListener<TMsg> listener)
    {
        if (_listeners.TryGetValue(typeof(TMsg), out var set)) set.Change(new Mutation(listener, null));
    }

    /// <summary>
    /// Calls the listeners. If one fails, the error is logged and passed to <paramref name="errorHandler"/>, and the others are still
    /// called.
    /// </summary>
    public void Dispatch(object message, Action<Exception>? errorHandler = null)
    {
        foreach (var type in TypeExtension.SignatureOf(message.GetType()))
        {
            if (_listeners.TryGetValue(type, out var set)) set.Deliver(message, errorHandler);
        }
    }

    /// <param name="Action">Calls the listener. If null, the listener is removed.</param>
    private readonly record struct Mutation(object Listener, Action<object>? Action);

    private sealed class ListenerSet
    {
        private readonly OrderedDictionary<object, Action<object>> _listeners = new(ReferenceEqualityComparer.Instance);
        private readonly ConcurrentQueue<Mutation> _pendingMutations = new();

        // A copy of the listeners for the enumeration, because a listener may dispatch another message of this type, which can change the
        // original.
        private Action<object>[] _callbacks = [];

        public void Change(Mutation mutation) => _pendingMutations.Enqueue(mutation);

        public void Deliver(object message, Action<Exception>? errorHandler)
        {
            if (!_pendingMutations.IsEmpty) ApplyMutations();
            foreach (var callback in _callbacks)
            {
                try { callback(message); }
                catch (Exception e)
                {
                    Log.Error(e);
                    errorHandler?.Invoke(e);
                }
            }
        }

        private void ApplyMutations()
        {
            object? duplicate = null;
            while (_pendingMutations.TryDequeue(out var mutation))
            {
                if (mutation.Action is null) _listeners.Remove(mutation.Listener);
                else if (!_listeners.TryAdd(mutation.Listener, mutation.Action)) duplicate = mutation.Listener;
            }
            _callbacks = [.. _listeners.Values];
            if (duplicate is not null) throw new ArgumentException($"{duplicate} was added twice for the same message type.");
        }
    }
}
