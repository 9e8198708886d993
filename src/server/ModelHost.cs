using System.Net;
using System.Net.Sockets;
using System.Text;
using Shared.Platform.Logger;
using Shared.Platform.Network;

namespace Moxa.Server;

/// <summary>Serves the design data over HTTP: one package, under its version.</summary>
/// <remarks>
/// Doesn't use .NET's HttpListener, which can't limit connections: idle ones would take all the process's file handles. Only looks at a
/// request's first line.
/// </remarks>
internal sealed class ModelHost : IDisposable
{
    private const string Folder = "/model/";
    private const int MaxRequestSize = 8 * 1024;
    private const int SendSize = 64 * 1024;
    private static readonly TimeSpan _requestTimeout = TimeSpan.FromSeconds(10);

    private readonly SocketListener _listener;
    private readonly ConnectionLimits _limits;
    private readonly string _requestLine;
    private readonly byte[] _found;
    private readonly byte[] _notFound = Response("404 Not Found", []);

    public ModelHost(ServerOptions options, ConnectionLimits limits, string version, byte[] package)
    {
        _limits = limits;
        _requestLine = $"GET {Folder}{version} HTTP/1.";
        _found = Response("200 OK", package);
        _listener = new SocketListener(new IPEndPoint(FindAddress(options), options.HttpPort), GameServer.Backlog);
        Url = $"{new UriBuilder(Uri.UriSchemeHttp, options.HostName, ((IPEndPoint)_listener.EndPoint).Port, Folder)}";
        _ = Serve();
    }

    /// <summary>The base address of the design data: append the version to it.</summary>
    public string Url { get; }

    public void Dispose() => _listener.Dispose();

    /// <summary>
    /// Returns the address on which to serve the design data: that of the game port. If it is a loopback address, returns the one in
    /// <see cref="ServerOptions.HostName"/>, because clients connect to that one, and there are many loopback addresses.
    /// </summary>
    private static IPAddress FindAddress(ServerOptions options)
    {
        if (!IPAddress.IsLoopback(options.Address.Address)) return options.Address.Address;
        return IPAddress.TryParse(options.HostName, out var named) && IPAddress.IsLoopback(named) ? named : IPAddress.Loopback;
    }

    private static byte[] Response(string status, byte[] body) =>
        [.. Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"), .. body];

    private async Task Serve()
    {
        try { await _listener.Listen(socket => _ = Answer(socket)).ConfigureAwait(false); }
        catch (Exception e) when (e is SocketException or ObjectDisposedException) { }      // The server has been stopped.
    }

    private async Task Answer(Socket socket)
    {
        _limits.Add(socket, Origin.Of(socket));
        try
        {
            var isFound = (await ReadRequest(socket).ConfigureAwait(false)).StartsWith(_requestLine, StringComparison.Ordinal);
            for (var rest = (isFound ? _found : _notFound).AsMemory(); rest.Length > 0;)
            {
                _limits.Use(socket);        // A slow download isn't idle.
                rest = rest[await socket.SendAsync(rest[..Math.Min(rest.Length, SendSize)]).ConfigureAwait(false)..];
            }
            socket.Shutdown(SocketShutdown.Both);
        }
        catch (Exception e) when (e is SocketException or ObjectDisposedException or OperationCanceledException or InvalidDataException)
        {
            // The client has disconnected, was too slow, or has sent no valid request.
        }
        catch (Exception e)
        {
            Log.Error(e);
        }
        finally
        {
            _limits.Remove(socket);
            socket.Dispose();
        }
    }

    private static async Task<string> ReadRequest(Socket socket)
    {
        using var patience = new CancellationTokenSource(_requestTimeout);
        var buffer = new byte[MaxRequestSize];
        for (var length = 0; length < buffer.Length;)
        {
            var count = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token).ConfigureAwait(false);
            if (count == 0) break;
            length += count;
            if (buffer.AsSpan(0, length).IndexOf("\r\n\r\n"u8) >= 0) return Encoding.ASCII.GetString(buffer, 0, length);
        }
        throw new InvalidDataException("This is no HTTP request.");
    }
}
