using System.Collections.Concurrent;
using System.Net.Sockets;
using Shared.App.Features.Game;
using Shared.Platform.Network;

namespace Shared.App.Features.Config;

public interface IResourceProvider
{
    /// <summary>Returns the package of a version. It is downloaded only once, even if several callers ask at the same time.</summary>
    Task<byte[]> LoadResource(string version);
}

/// <remarks>A failed download isn't repeated. Create a new provider to try again.</remarks>
public sealed class ResourceProvider(IResourceProviderScheme scheme) : IResourceProvider
{
    private static readonly HttpClient _httpClient = new(new SocketsHttpHandler
    {
        // No proxy, because the game's own connection to the server uses none either.
        UseProxy = false,
        ConnectCallback = async (context, token) =>
            new NetworkStream(await AnyAddress.Connect(context.DnsEndPoint, token).ConfigureAwait(false), ownsSocket: true),
    });

    private readonly ConcurrentDictionary<string, Lazy<Task<byte[]>>> _cache = new();

    public ResourceProvider(string configUrl) : this(new ResourceUrlScheme(configUrl)) { }

    public Task<byte[]> LoadResource(string version) => _cache.GetOrAdd(version, v => new(() => DoLoadResource(v))).Value;

    public static async Task<string> ReadString(Task<Stream> result)
    {
        using var reader = new StreamReader(await result.ConfigureAwait(false));
        return await reader.ReadToEndAsync().ConfigureAwait(false);
    }

    private async Task<byte[]> DoLoadResource(string version)
    {
        var url = scheme.VersionUrl(version);
        try { return await _httpClient.GetByteArrayAsync(new Uri(url)).ConfigureAwait(false); }
        catch
        {
            AppLogger.LogException(new GameFeatureException.UnableToLoadResource(url));
            throw;
        }
    }
}
