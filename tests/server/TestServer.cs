using System.Net;
using Game.Protobuf;
using Microsoft.Data.Sqlite;
using Moxa.Server;
using Shared.App.Model;
using Shared.IAP;
using Shared.Models;
using Shared.Platform.Service;

namespace ServerTests;

/// <summary>A real server on this machine, with a folder of its own, an account provider and a store.</summary>
public sealed class TestServer : IServiceAuthenticator<string, PlayerCredentials>, IPayments, IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("moxa-server-").FullName;

    private TestServer() { }

    public Clock Time { get; } = new();
    public ServerOptions Options { get; private set; } = null!;
    public GameServer Server { get; private set; } = null!;
    public EndPoint EndPoint => Server.EndPoint;
    public int Paid { get; set; }

    public static string Package { get; } = FindPackage();

    /// <summary>The design data that is served from the next start on.</summary>
    public string Design { get; set; } = Package;

    public static async Task<TestServer> Start(bool allowDebugCommands = false)
    {
        var test = new TestServer();
        await test.Restart(allowDebugCommands);
        return test;
    }

    /// <summary>Restarts with the stored data.</summary>
    public async Task Restart(bool allowDebugCommands = false)
    {
        Server?.Dispose();
        Options = new ServerOptions(_folder, Design) { AllowDebugCommands = allowDebugCommands, SignIn = this, Payments = this };
        Server = await GameServer.Start(Options, Time);
    }

    /// <summary>Publishes new design data, in which a record has changed.</summary>
    public void Change<T>(string name, Action<T> change) where T : class
    {
        var bytes = File.ReadAllBytes(Design);
        var record = ModelDatabase.FromBytes(bytes).GetModel<T>(name)!;
        change(record);
        var package = ProtoSerializer.Instance.Deserialize<ModelPackage>(bytes);
        // Devices recognise new design data by its version.
        package.Version = $"{Guid.NewGuid():N}";
        package.Data.Single(entry => entry.Name == name).Data = ProtoSerializer.Instance.Serialize(record);
        Design = Path.Combine(_folder, package.Version);
        File.WriteAllBytes(Design, ProtoSerializer.Instance.Serialize(package));
    }

    /// <summary>From now on the database fails whenever a game is linked to an account.</summary>
    public void BreakLinks()
    {
        using var database = new SqliteConnection($"Data Source={Path.Combine(_folder, "players.db")};Pooling=False");
        database.Open();
        using var command = database.CreateCommand();
        command.CommandText = "CREATE TRIGGER broken BEFORE UPDATE OF account ON players WHEN new.account IS NOT NULL BEGIN SELECT RAISE(ABORT, 'broken'); END";
        command.ExecuteNonQuery();
    }

    Task<string> IServiceAuthenticator<string, PlayerCredentials>.Authenticate(PlayerCredentials credentials) => credentials.Keys == "valid"
        ? Task.FromResult(credentials.UserId)
        : Task.FromException<string>(new UnauthorizedAccessException("The provider doesn't know this token."));

    Task<int> IPayments.CountPaid(string playerId, string productId) => Task.FromResult(Paid);

    public void Dispose()
    {
        Server.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    private static string FindPackage()
    {
        for (var folder = AppContext.BaseDirectory; ; folder = Path.GetDirectoryName(folder)!)
        {
            var file = Path.Combine(folder, "content", "design.package");
            if (File.Exists(file)) return file;
        }
    }
}

/// <summary>A clock that stands still until the test moves it. Delays end at once.</summary>
public sealed class Clock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2030, 5, 1, 12, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period) =>
        base.CreateTimer(callback, state, TimeSpan.Zero, period);
}
