using System.Globalization;
using System.Net;
using System.Net.Sockets;
using DnsClient;
using DnsClient.Protocol;
using Moxa.Engine.Storage;
using Shared.Platform.Logger;
using Shared.Platform.Service;
using Shared.Utilities;
using Util;

namespace Game.App;

/// <summary>
/// Finds the game server by its DNS service record. If that names several servers, one is picked by weight. The next start reuses the same
/// server immediately, without waiting for DNS.
/// </summary>
public sealed class ServiceDiscovery : IServiceConfig
{
    public const string CacheKey = "ServiceDiscoveryCache";

    private readonly Preferences _preferences;
    private readonly Task<(string Error, IReadOnlyList<SrvRecord> Servers)> _balancerQuery;
    private DnsEndPoint? _cache;
    private bool _retry;

    /// <param name="balancerDomain">The name of the service record. DNS is asked for it only once.</param>
    public ServiceDiscovery(string balancerDomain, Preferences preferences, IDnsQuery resolver)
    {
        Log.Debug<ServiceDiscovery>($"ServiceDiscovery domain: {balancerDomain}");
        _preferences = preferences;
        _balancerQuery = Query(balancerDomain, resolver);
        _cache = Read(preferences.Get(CacheKey));
    }

    public IEnumerator<int> ReconnectPolicy { get; } = AppConfig.CreateReconnectPolicy();

    public async Task<EndPoint> DiscoverEndpoint()
    {
        if (_retry)
        {
            // A second call means that the connection to the last server was lost.
            Log.Debug<ServiceDiscovery>("Cleanup discovery cache");
            _preferences.Delete(CacheKey);
            _cache = null;
        }
        var endPoint = _cache ??= await Pick().ConfigureAwait(false);
        _retry = true;
        Log.Debug<ServiceDiscovery>($"Discover result: {endPoint.Host}:{endPoint.Port}");
        return endPoint;
    }

    private static async Task<(string, IReadOnlyList<SrvRecord>)> Query(string name, IDnsQuery resolver)
    {
        try
        {
            var answer = await resolver.QueryAsync(name, QueryType.SRV).ConfigureAwait(false);
            return (answer.HasError ? answer.ErrorMessage : "", [.. answer.Answers.SrvRecords()]);
        }
        catch (DnsResponseException e) { return (e.Message, []); }
    }

    private async Task<DnsEndPoint> Pick()
    {
        Log.Debug<ServiceDiscovery>("SRV record resolution.");
        var (error, servers) = await _balancerQuery.ConfigureAwait(false);
        // No server can be picked if all of them have the weight 0.
        var server = error == "" ? servers.RandomWeightedOrDefault(s => s.Weight, Luck.Dice.Next()) : null;
        if (server is null) throw new InvalidOperationException($"Unable to resolve DNS: {error}");
        var text = $"{server.Target.Value.TrimEnd('.')}:{server.Port}";
        _preferences.Set(CacheKey, text);
        return Read(text)!;
    }

    /// <summary>
    /// Reads a stored address. Returns null if the text names no server, because an exception would make every later start fail.
    /// </summary>
    private static DnsEndPoint? Read(string text) =>
        text.Split(':') is [{ Length: > 0 } host, var number]
        && ushort.TryParse(number, NumberStyles.None, CultureInfo.InvariantCulture, out var port)
            ? new(host, port, AddressFamily.InterNetwork)
            : null;
}
