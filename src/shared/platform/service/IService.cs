using Shared.Platform.Messages;
using Shared.Platform.Network;

namespace Shared.Platform.Service;

public interface IServiceMethod
{
    Task<TResult> Call<TCall, TResult>(TCall call);
}

/// <summary>The connection to the server for one game or account. Sends calls and receives notifications.</summary>
public interface IService : IServiceMethod, ITypedMessageDispatcher, IDisposable;

public interface IServiceConfig : IServiceDiscovery
{
    /// <summary>
    /// The waiting times between attempts to connect, in milliseconds. Each service reads this property once, and disposes of the policy at
    /// its end.
    /// </summary>
    IEnumerator<int> ReconnectPolicy { get; }

    /// <summary>
    /// The time in which the server has to answer a call, even if a test uses another clock. After that, the connection counts as broken.
    /// </summary>
    TimeSpan AnswerTimeout => TimeSpan.FromMinutes(1);
}
