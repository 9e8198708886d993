using System.Net;
using System.Net.Sockets;

namespace Shared.Platform.Network;

/// <summary>Accepts connections on a port, from <see cref="Listen"/> until it is disposed of.</summary>
public sealed class SocketListener : IDisposable
{
    private static readonly TimeSpan _restAfterFailure = TimeSpan.FromSeconds(0.25);

    private readonly Socket _socket;

    public SocketListener(EndPoint target, int backlog)
    {
        _socket = new Socket(target.AddressFamily, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            _socket.Bind(target);
            _socket.Listen(backlog);
            EndPoint = _socket.LocalEndPoint!;
        }
        catch
        {
            _socket.Dispose();
            throw;
        }
    }

    /// <summary>The address on which this object listens. Contains the actual port if the system chose one.</summary>
    public EndPoint EndPoint { get; }

    /// <param name="handle">Receives each new socket, and has to dispose of it unless it throws.</param>
    public async Task Listen(Action<Socket> handle)
    {
        while (true)
        {
            var socket = await Accept().ConfigureAwait(false);
            try { handle(socket); }
            catch (Exception e)
            {
                NetworkLogger.LogException<SocketListener>(e);
                socket.Dispose();
            }
        }
    }

    public void Dispose() => _socket.Dispose();

    /// <summary>Accepts the next connection. Tries again after temporary errors, such as having no free file handle.</summary>
    private async Task<Socket> Accept()
    {
        while (true)
        {
            try { return await _socket.AcceptAsync().ConfigureAwait(false); }
            catch (SocketException e) when (e.SocketErrorCode != SocketError.OperationAborted)
            {
                NetworkLogger.LogException<SocketListener>(e);
                await Task.Delay(_restAfterFailure).ConfigureAwait(false);
            }
        }
    }
}
