namespace Shared.Platform.Messages;

public interface ITypedMessageListener<in TMessage>
{
    void HandleMessage(TMessage message);
}

/// <summary>The subscribing side of a <see cref="TypedMessageDispatcher"/>.</summary>
public interface ITypedMessageDispatcher
{
    void AddListener<TMsg>(ITypedMessageListener<TMsg> listener);
    void RemoveListener<TMsg>(ITypedMessageListener<TMsg> listener);
}

public static class TypedMessageDispatcherExtensions
{
    /// <summary>Calls the callback for every message of the type. The returned action unsubscribes.</summary>
    public static Action Listen<TMsg>(this ITypedMessageDispatcher dispatcher, Action<TMsg> callback)
    {
        var listener = new TypedMessageListener<TMsg>(callback);
        dispatcher.AddListener(listener);
        return () => dispatcher.RemoveListener(listener);
    }

    private sealed class TypedMessageListener<T>(Action<T> action) : ITypedMessageListener<T>
    {
        public void HandleMessage(T message) => action(message);
    }
}
