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

    /// <summary>Where the game's service records are to be found, and who is asked for them.</summary>
    public const string Domain = "moxa.example";
    public static IPAddress NameServer { get; } = new([9, 9, 9, 9]);

    /// <summary>How long a game may be continued without asking the server for it.</summary>
    public static TimeSpan CacheTimeout { get; } = TimeSpan.FromHours(4);

    public static TimeSpan SyncInterval { get; } = TimeSpan.FromSeconds(30);

    /// <summary>The folder of the design data that was downloaded, a file a version. It exists from the first call on.</summary>
    public static string ModelCachePath(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, ".model")).FullName + Path.DirectorySeparatorChar;

    public static RetryPolicy CreateReconnectPolicy() => new(ReconnectionTimeoutMs, ReconnectionLimit, ConnectionLimit);

    public static ServiceDiscovery ServiceDiscovery(World world) =>
        new($"_{Circuit}._{Environment}.{Domain}", world.Preferences, new LookupClient(NameServer));
}
