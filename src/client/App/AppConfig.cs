using System.Net;
using DnsClient;
using Moxa.Engine;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>Constants of the client, and the few settings that come from environment variables.</summary>
public static class AppConfig
{
    /// <summary>The pause between two connection attempts, in milliseconds.</summary>
    public const int ReconnectionTimeoutMs = 1000;

    /// <summary>How many attempts to connect the client makes in a row before it gives up.</summary>
    public const int ReconnectionLimit = 10;

    /// <summary>Once this many attempts have failed in one run of the client, each further connection gets only one attempt.</summary>
    public const int ConnectionLimit = 1000;

    public const string Circuit = "left";
    public const string Environment = "production";

    /// <summary>The DNS domain with the game's service records.</summary>
    public const string Domain = "moxa.example";

    /// <summary>False while the domain is a placeholder: ".example" names are reserved and never resolve.</summary>
    public static bool HasServers => !Domain.EndsWith(".example", StringComparison.Ordinal);

    /// <summary>The DNS server that is asked for the service records.</summary>
    public static IPAddress NameServer { get; } = new([9, 9, 9, 9]);

    /// <summary>How long the cached game can be continued before the server has to be asked for it again.</summary>
    public static TimeSpan CacheTimeout { get; } = TimeSpan.FromHours(4);

    public static TimeSpan SyncInterval { get; } = TimeSpan.FromSeconds(30);

    public const string ModelCacheFolder = ".model";

    /// <summary>The folder for downloaded design data, with one file per version. The first call creates it.</summary>
    public static string ModelCachePath(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, ModelCacheFolder)).FullName + Path.DirectorySeparatorChar;

    /// <summary>The host that collects usage events. If empty, no events are sent.</summary>
    public static string OriginHost => Setting("MOXA_EVENTS_HOST");

    /// <summary>The whole value of the Authorization header for <see cref="OriginHost"/>.</summary>
    public static string OriginAuthHeader => Setting("MOXA_EVENTS_AUTH");
    public static string OriginTopic => $"moxa_{Environment}";
    public static string AttributionKey => Setting("MOXA_ATTRIBUTION_KEY");

    public static string EventLogFile(Application application) => Path.Combine(application.DataFolder, "events.log");

    /// <summary>The folder for crash reports and the events meant for analytics services. The first call creates it.</summary>
    public static string AnalyticsFolder(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, "analytics")).FullName;

    public static RetryPolicy CreateReconnectPolicy() => new(ReconnectionTimeoutMs, ReconnectionLimit, ConnectionLimit);

    public static ServiceDiscovery ServiceDiscovery(World world) =>
        new($"_{Circuit}._{Environment}.{Domain}", world.Preferences, new LookupClient(NameServer));

    private static string Setting(string name) => System.Environment.GetEnvironmentVariable(name) ?? "";
}
