using Shared.Platform.Messages;
using Shared.Platform.Network;

namespace Shared.Platform.Service;

public interface IServiceMethod
{
    Task<TResult> Call<TCall, TResult>(TCall call);
}

/// <summary>The link to the game server for one identity: typed calls there, typed notifications back.</summary>
public interface IService : IServiceMethod, ITypedMessageDispatcher, IDisposable;

public interface IServiceConfig : IServiceDiscovery
{
    /// <summary>The waits between attempts to connect, shared by every service of this configuration.</summary>
    IEnumerator<int> ReconnectPolicy { get; }

    /// <summary>Real time in which a call has to be answered, or else the connection counts as broken.</summary>
    TimeSpan AnswerTimeout => TimeSpan.FromMinutes(1);
}
