using Moxa.Engine;

namespace Game.App;

/// <summary>What is fixed about the client.</summary>
public static class AppConfig
{
    public const int ReconnectionTimeoutMs = 1000;

    /// <summary>How often a connection is tried at a time, and in all.</summary>
    public const int ReconnectionLimit = 10;
    public const int ConnectionLimit = 1000;

    public const string Circuit = "left";
    public const string Environment = "production";

    /// <summary>How long a game may be continued without asking the server for it.</summary>
    public static TimeSpan CacheTimeout { get; } = TimeSpan.FromHours(4);

    public static TimeSpan SyncInterval { get; } = TimeSpan.FromSeconds(30);

    /// <summary>The folder of the design data that was downloaded, a file a version. It exists from the first call on.</summary>
    public static string ModelCachePath(Application application) =>
        Directory.CreateDirectory(Path.Combine(application.DataFolder, ".model")).FullName + Path.DirectorySeparatorChar;
}
