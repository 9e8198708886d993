using System.Collections.Concurrent;
using Shared.App;
using Shared.Platform.Execution;
using Util;

namespace Shared.Platform.Service;

/// <summary>Numbers the calls, sends them one at a time and brings each answer to its caller.</summary>
internal sealed class ServiceMethod : IServiceMethod, IServiceConnectionListener, IDisposable
{
    private readonly CallbackRegistry _invokedCalls = new();
    private readonly ExecQueue _callExecutor = new(anyThread: true);
    private readonly IServiceConnection _connection;
    private readonly TimeSpan _answerTimeout;
    private int _msgCounter;
    private volatile bool _isDisposed;

    public ServiceMethod(IServiceConnection connection, TimeSpan answerTimeout)
    {
        _connection = connection;
        _answerTimeout = answerTimeout;
        _connection.AddListener(this);
    }

    public Task<TResult> Call<TCall, TResult>(TCall call)
    {
        var callback = new Callback<TResult>();
        var id = Interlocked.Increment(ref _msgCounter);
        _callExecutor.AppendTask(() =>
        {
            _ = Watch(callback.Task);
            return Send(call, id, callback);
        });
        return MainThreadQueue.Receive(callback.Task);
    }

    public void HandleMessage(long id, object? evt)
    {
        // After Dispose, an answer can still arrive for a call that was given up.
        if (id != 0 && !_invokedCalls.HandleResult(id, evt) && !_isDisposed) throw new ServiceException.UnexpectedResponse(id, evt);
    }

    public void HandleConnectionUpdate(bool available)
    {
        if (!available) _invokedCalls.Break(new ServiceException.UnavailableConnection("Underlying connection closed!"));
    }

    // Stays a listener of the connection, because a call that is being sent now has to fail when the connection ends.
    public void Dispose()
    {
        _isDisposed = true;
        _invokedCalls.Break(new ServiceException.UnavailableConnection("Broken call queue"));
    }

    /// <summary>
    /// Ends the connection, and with it the call, if the server doesn't answer in time. A server that accepts connections but never answers
    /// counts as unreachable.
    /// </summary>
    private async Task Watch(Task answer)
    {
        while (true)
        {
            await answer.WaitAsync(_answerTimeout).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            if (answer.IsCompleted) return;
            // Break has no effect if a large call is still being compressed and its connection isn't open yet. So the loop tries again.
            _connection.Break();
        }
    }

    private async Task Send<TCall, TResult>(TCall call, long id, Callback<TResult> callback)
    {
        var isRegistered = false;
        try { await _connection.Send(call, id, Register).ConfigureAwait(false); }
        catch (Exception e)
        {
            if (isRegistered) _invokedCalls.HandleResult(id, e);
            else callback.Apply(e);
        }

        // Register the call right before it is sent. When a connection breaks, all registered calls fail, but a call that still waits will
        // be sent over the next connection.
        void Register()
        {
            isRegistered = _invokedCalls.Register(id, callback);
            if (!isRegistered) throw new ServiceException.DuplicateCall(id, call);
        }
    }
}

internal interface ICallback
{
    void Apply(object? message);
}

internal sealed class Callback<T> : ICallback
{
    // Lets callers continue on another thread. Otherwise, they would hold up the queue's item that completes this call.
    private readonly TaskCompletionSource<T> _kernel = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task<T> Task => _kernel.Task;

    public void Apply(object? message)
    {
        if (message is not Exception && (message is T || (message is null && default(T) is null)))
        {
            _kernel.TrySetResult((T)message!);
            return;
        }
        var error = message as Exception ?? new AppException.UnknownMessage(message);
        ServiceLogger.LogException(error.GetBaseException());
        _kernel.TrySetException(error);
    }
}

internal sealed class CallbackRegistry
{
    private readonly ConcurrentDictionary<long, ICallback> _callbacks = new();

    public bool Register(long id, ICallback callback) => _callbacks.TryAdd(id, callback);

    /// <returns>False if the call had already failed.</returns>
    public bool HandleResult(long id, object? msg)
    {
        if (!_callbacks.TryRemove(id, out var callback)) return false;
        callback.Apply(msg);
        return true;
    }

    public void Break(Exception exception)
    {
        foreach (var id in _callbacks.Keys) HandleResult(id, exception);
    }
}
