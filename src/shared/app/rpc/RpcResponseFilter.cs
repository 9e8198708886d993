using Shared.Platform.Service.Protocol;

namespace Shared.App.Rpc;

public static class RpcResponseFilter
{
    /// <summary>Returns the value in the server's answer, or throws the error in it.</summary>
    public sealed class Client : IMessageFilter
    {
        public T Filter<T>(object? msg)
        {
            if (msg is not IRpcMessage message) throw new AppException.UnknownMessage(msg);
            if (message.Error is { } error) throw new AppException.RemoteException(error);
            return (T)message.Value!;
        }
    }

    /// <summary>Returns a message unchanged. Throws if it has another type than expected.</summary>
    public sealed class Server : IMessageFilter
    {
        public T Filter<T>(object? msg) => msg is T message ? message : throw new AppException.UnknownMessage(msg);
    }
}
