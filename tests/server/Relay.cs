using System.Net;
using System.Net.Sockets;

namespace ServerTests;

/// <summary>An unreliable connection between a device and its server.</summary>
public sealed class Relay : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly EndPoint _server;
    private readonly MemoryStream _said = new();

    public Relay(EndPoint server)
    {
        _server = server;
        _listener.Start();
        _ = Until(Task.Run(Accept));
    }

    public EndPoint EndPoint => _listener.LocalEndpoint;

    /// <summary>Whether the connection breaks as soon as the server answers.</summary>
    public bool LoseAnswers { get; set; }

    /// <summary>All bytes that were sent to the server.</summary>
    public byte[] Said { get { lock (_said) return _said.ToArray(); } }

    public void Dispose() => _listener.Dispose();

    /// <summary>Waits for a task and ignores its errors, because connections are meant to break here.</summary>
    private static async Task Until(Task broken) => await broken.ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);

    private async Task Accept()
    {
        while (true) _ = Until(Connect(await _listener.AcceptTcpClientAsync()));
    }

    private async Task Connect(TcpClient device)
    {
        using var server = new TcpClient();
        await server.ConnectAsync((IPEndPoint)_server);
        using (device) await Task.WhenAny(Until(Ask(device.GetStream(), server.GetStream())), Until(Answer(server.GetStream(), device.GetStream())));
    }

    private async Task Ask(NetworkStream from, NetworkStream to)
    {
        var buffer = new byte[65536];
        while (await from.ReadAsync(buffer) is var count and > 0)
        {
            lock (_said) _said.Write(buffer, 0, count);
            await to.WriteAsync(buffer.AsMemory(0, count));
        }
    }

    private async Task Answer(NetworkStream from, NetworkStream to)
    {
        var buffer = new byte[65536];
        while (await from.ReadAsync(buffer) is var count and > 0 && !LoseAnswers) await to.WriteAsync(buffer.AsMemory(0, count));
    }
}
