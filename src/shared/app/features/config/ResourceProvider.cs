using System.Collections.Concurrent;
using System.Net.Sockets;
using Shared.App.Features.Game;
using Shared.Platform.Network;

namespace Shared.App.Features.Config;

public interface IResourceProvider
{
    /// <summary>The package of that version, downloaded once, however many ask for it.</summary>
    Task<byte[]> LoadResource(string version);
}

/// <remarks>A failed download stays failed; make a new provider to try again.</remarks>
public sealed class ResourceProvider(IResourceProviderScheme scheme) : IResourceProvider
{
    private static readonly HttpClient _httpClient = new(new SocketsHttpHandler
    {
        // The game's own connection to the server uses none either.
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
