using System.Net;
using System.Net.Sockets;

namespace ServerTests;

/// <summary>A bad line between a device and its server.</summary>
public sealed class Relay : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly EndPoint _server;

    public Relay(EndPoint server)
    {
        _server = server;
        _listener.Start();
        _ = Accept();
    }

    public EndPoint EndPoint => _listener.LocalEndpoint;

    /// <summary>The connection breaks as soon as the server answers.</summary>
    public bool LoseAnswers { get; set; }

    public void Dispose() => _listener.Dispose();

    private async Task Accept()
    {
        while (true) _ = Connect(await _listener.AcceptTcpClientAsync());
    }

    private async Task Connect(TcpClient device)
    {
        using var server = new TcpClient();
        await server.ConnectAsync((IPEndPoint)_server);
        using (device) await Task.WhenAny(device.GetStream().CopyToAsync(server.GetStream()), Answer(server.GetStream(), device.GetStream()));
    }

    private async Task Answer(NetworkStream from, NetworkStream to)
    {
        var buffer = new byte[65536];
        while (await from.ReadAsync(buffer) is var count and > 0 && !LoseAnswers) await to.WriteAsync(buffer.AsMemory(0, count));
    }
}
