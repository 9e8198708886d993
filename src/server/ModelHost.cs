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

    public ModelHost(IPAddress address, string hostName, string version, byte[] package)
    {
        (_version, _package) = (version, package);
        (_listener, var port) = Open(IPAddress.IsLoopback(address) ? "127.0.0.1" : "*");
        Url = $"http://{hostName}:{port}{Folder}";
        _ = Serve();
    }

    /// <summary>The version belongs right behind it.</summary>
    public string Url { get; }

    public void Dispose() => _listener.Close();

    private static (HttpListener, int) Open(string host)
    {
        for (var attempt = 1; ; attempt++)
        {
            var port = FindFreePort();
            var listener = new HttpListener { Prefixes = { $"http://{host}:{port}{Folder}" } };
            try
            {
                listener.Start();
                return (listener, port);
            }
            catch (HttpListenerException) when (attempt < 10)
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
        while (_listener.IsListening)
        {
            try
            {
                var context = await _listener.GetContextAsync().ConfigureAwait(false);
                if (context.Request.Url?.AbsolutePath == Folder + _version) context.Response.Close(_package, willBlock: false);
                else Refuse(context.Response);
            }
            catch (Exception e)
            {
                if (_listener.IsListening) Log.Error(e);
            }
        }
    }

    private static void Refuse(HttpListenerResponse response)
    {
        response.StatusCode = (int)HttpStatusCode.NotFound;
        response.Close();
    }
}
