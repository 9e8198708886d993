using System.Net;
using System.Net.Sockets;
using Shared.Platform.Logger;

namespace Moxa.Server;

/// <summary>Hands out the design data over HTTP: one package, under its version.</summary>
internal sealed class ModelHost : IDisposable
{
    private const string Folder = "/model/";
    private readonly HttpListener _listener;
    private readonly string _version;
    private readonly byte[] _package;

    /// <summary>The listener itself still says that it listens when its closing has already failed the wait for a request.</summary>
    private volatile bool _isDisposed;

    public ModelHost(ServerOptions options, string version, byte[] package)
    {
        (_version, _package) = (version, package);
        (_listener, var port) = Open(ListenerHost(options), options.HttpPort);
        Url = $"http://{options.HostName}:{port}{Folder}";
        _ = Serve();
    }

    /// <summary>The version belongs right behind it.</summary>
    public string Url { get; }

    public void Dispose()
    {
        _isDisposed = true;
        _listener.Close();
    }

    /// <summary>The listener answers only to the name that it is given, and listens on that name's address.</summary>
    private static string ListenerHost(ServerOptions options)
    {
        if (!IPAddress.IsLoopback(options.Address.Address)) return "*";
        var isLoopbackName = Uri.TryCreate($"http://{options.HostName}", UriKind.Absolute, out var address) && address.IsLoopback;
        return isLoopbackName ? options.HostName : "127.0.0.1";
    }

    private static (HttpListener, int) Open(string host, int wantedPort)
    {
        for (var attempt = 1; ; attempt++)
        {
            var port = wantedPort > 0 ? wantedPort : FindFreePort();
            var listener = new HttpListener { Prefixes = { $"http://{host}:{port}{Folder}" } };
            try
            {
                listener.Start();
                return (listener, port);
            }
            catch (HttpListenerException) when (wantedPort == 0 && attempt < 10)
            {
                listener.Close();       // Somebody was quicker to take the port.
            }
        }
    }

    private static int FindFreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Serve()
    {
        while (!_isDisposed && _listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync().ConfigureAwait(false);
                if (context.Request.Url?.AbsolutePath == Folder + _version) context.Response.Close(_package, willBlock: false);
                else Refuse(context.Response);
            }
            catch (Exception e)
            {
                if (!_isDisposed) Log.Error(e);
            }
        }
    }

    private static void Refuse(HttpListenerResponse response)
    {
        response.StatusCode = (int)HttpStatusCode.NotFound;
        response.Close();
    }
}
