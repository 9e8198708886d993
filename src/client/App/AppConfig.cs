using System.Net;
using DnsClient;
using Moxa.Engine;
using Shared.Platform.Service;

namespace Game.App;

/// <summary>What is fixed about the client.</summary>
public static class AppConfig
{
    /// <summary>The rest between two attempts to connect, in milliseconds.</summary>
    public const int ReconnectionTimeoutMs = 1000;

    /// <summary>How many attempts there are at a time, and in all.</summary>
    public const int ReconnectionLimit = 10;
    public const int ConnectionLimit = 1000;

    public const string Circuit = "left";
    public const string Environment = "production";

    /// <summary>Where the game's service records are to be found.</summary>
    public const string Domain = "moxa.example";

    /// <summary>Names that end like this are for examples, and lead nowhere.</summary>
    public static bool HasServers => !Domain.EndsWith(".example", StringComparison.Ordinal);

    /// <summary>The DNS server that is asked for them.</summary>
    public static IPAddress NameServer { get; } = new([9, 9, 9, 9]);

    /// <summary>How long a game may be continued without asking the server for it.</summary>
    public static TimeSpan CacheTimeout { get; } = TimeSpan.FromHours(4);

    public static TimeSpan SyncInterval { get; } = TimeSpan.FromSeconds(30);

    public const string ModelCacheFolder = ".model";

    /// <summary>The folder of the design data that was downloaded, a file a version. It exists from the first call on.</summary>
    public static string ModelCachePath(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, ModelCacheFolder)).FullName + Path.DirectorySeparatorChar;

    /// <summary>
    /// The service that collects usage events, and the whole Authorization header for it. Without a host nothing is sent.
    /// </summary>
    public static string OriginHost => Setting("MOXA_EVENTS_HOST");
    public static string OriginAuthHeader => Setting("MOXA_EVENTS_AUTH");
    public static string OriginTopic => $"moxa_{Environment}";
    public static string AttributionKey => Setting("MOXA_ATTRIBUTION_KEY");

    public static string EventLogFile(Application application) => Path.Combine(application.DataFolder, "events.log");

    /// <summary>Crash reports, and what analytics services would be told. It exists from the first call on.</summary>
    public static string AnalyticsFolder(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, "analytics")).FullName;

    public static RetryPolicy CreateReconnectPolicy() => new(ReconnectionTimeoutMs, ReconnectionLimit, ConnectionLimit);

    public static ServiceDiscovery ServiceDiscovery(World world) =>
        new($"_{Circuit}._{Environment}.{Domain}", world.Preferences, new LookupClient(NameServer));

    private static string Setting(string name) => System.Environment.GetEnvironmentVariable(name) ?? "";
}
