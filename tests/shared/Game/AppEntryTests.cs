/*
 * Checks where AppEntry gets a game from and how a game moves between a device and an account. The
 * test object implements the interfaces that AppEntry talks to and passes itself in as both
 * environment and device, so one object plays the cache, the server and the inbox. The fields
 * _cached and _stored hold the device's and the server's game, _failure and _answer steer the
 * server, and _log records fetches, resets and reloads in their order. xUnit creates a new object
 * for each test, so these fields start afresh.
 */
using Microsoft.Extensions.Time.Testing;
using Shared.App;
using Shared.App.Features.Config;
using Shared.App.Features.Game;
using Shared.App.Features.Game.Model;
using Shared.App.Features.Player;
using Shared.App.Model;
using Shared.Game;
using Shared.Game.Commands;
using Shared.Models;
using Shared.Platform.Service;
using Shared.Player;
using SharedTests.Design;
using SharedTests.GameArea;

namespace SharedTests.Game;

/// <summary>A device and its server, both simulated by the test.</summary>
public sealed class AppEntryTests
    : IAppClientEnvironment, IAppDevice, IConfigFeature, IGameFeature, IPlayerFeature, IGameFeatureCache, ICommandInbox
{
    private readonly FakeTimeProvider _time = new(TestTown.Start);
    private readonly DesignModels _models = new(new SampleDesign().Data);
    private readonly PlayerCredentials _account = new("u1", PlayerAccount.Test, "k");
    private readonly List<string> _log = [];
    /// <summary>
    /// Null means that the device has no game. ResetSnapshot clears it, but UpdateSnapshot doesn't
    /// fill it, so a fetched game never appears here by itself.
    /// </summary>
    private SavedBlob? _cached;
    /// <summary>
    /// What FetchState hands out; null stands for a server without a game.
    /// </summary>
    private SavedBlob? _stored;
    /// <summary>
    /// When set, FetchState returns a failed task with this very exception, after it has logged the
    /// fetch.
    /// </summary>
    private Exception? _failure;
    /// <summary>
    /// The server's reply to both MoveTo and ReplaceWith. It shows up in the log as part of "reload
    /// cat-1 Test u1".
    /// </summary>
    private string? _answer = "cat-1";

    private DateTime Now => _time.GetUtcNow().UtcDateTime;
    /// <summary>
    /// Each read creates a new AppEntry that remembers nothing. A test that is about memory has to
    /// keep one in a variable.
    /// </summary>
    private AppEntry Entry => new(this, this, _time);

    /// <summary>
    /// A context without saved data starts a new game, and its export serves as the server's copy.
    /// </summary>
    public AppEntryTests() => _stored = new PlayerContext(_models, null, null, Now).ExportPlayer();

    [Fact]
    public async Task The_device_knows_its_game_or_asks_the_server_once()
    {
        _cached = _stored;
        await Entry.GetLocalGame();
        Assert.Empty(_log);

        _cached = null;
        var entry = Entry;
        Assert.Equal(TestTown.Start, (await entry.GetLocalGame()).Context.Player.GameArea.CurrentTime);
        _cached = null;
        // The cache is empty again, so only the entry's own memory can answer this call. The
        // single "fetch" in the log covers both calls.
        await entry.GetLocalGame();
        Assert.Equal(["fetch"], _log);
    }

    [Fact]
    public async Task The_servers_game_replaces_a_broken_one_on_the_device()
    {
        // Three bytes that claim to be compressed can't be read as a game. The broken copy is
        // reset before the server is asked.
        _cached = new SavedBlob([1, 2, 3], "1", isCompressed: true);
        await Entry.GetLocalGame();
        Assert.Equal(["reset", "fetch"], _log);
    }

    [Fact]
    public async Task The_device_keeps_its_game_when_the_server_fails_or_refuses()
    {
        foreach (var failure in new Exception[] { new ServiceException.UnavailableConnection(""), new AppException.RemoteException("Not now.") })
        {
            _log.Clear();
            _failure = failure;
            // The caller gets the same exception object, not a wrapper around it. No "reset" in
            // the log means that the device's snapshot was left alone.
            Assert.Same(failure, await Assert.ThrowsAnyAsync<Exception>(() => Entry.GetLocalGame()));
            Assert.Equal(["fetch"], _log);
        }
    }

    [Fact]
    public async Task A_game_that_neither_device_nor_server_has_cant_be_loaded()
    {
        _stored = null;
        // The local load throws when there is no game anywhere, whereas the remote one reports the
        // same absence as null.
        await Assert.ThrowsAsync<InvalidGameState>(() => Entry.GetLocalGame());
        Assert.Null(await Entry.GetRemoteGame(_account));
    }

    [Fact]
    public async Task A_game_moves_between_device_and_account()
    {
        await Entry.MoveGameTo(_account);
        await Entry.ReplaceGameWith(_account);
        // The one reset falls between the two reloads, so the old snapshot is gone before the
        // device reloads for the second time.
        Assert.Equal(["reload cat-1 Test u1", "reset", "reload cat-1 Test u1"], _log);

        _log.Clear();
        _answer = null;
        // A missing answer is noticed before the device is touched: neither a reset nor a reload
        // is logged.
        await Assert.ThrowsAsync<AppException.UnknownMessage>(() => Entry.ReplaceGameWith(_account));
        Assert.Empty(_log);
    }

    PlayerProgress IAppDevice.LocalProgress => PlayerProgress.CreateLocal("local-1");
    ICommandInbox IAppDevice.Inbox => this;
    void IAppDevice.Reload(PlayerProgress progress) => _log.Add($"reload {progress} {progress.Source}");

    /// <summary>
    /// The providers ignore whose feature is asked for and return this object, so a device's
    /// progress and an account's credentials lead to the same game.
    /// </summary>
    IGameFeature IGameFeatureProvider.GetGameFeature(PlayerProgress progress) => this;
    IGameFeature IGameFeatureProvider.GetGameFeature(PlayerCredentials progress) => this;
    IGameFeatureCache IGameFeatureProvider.GetGameFeatureCache() => this;
    IPlayerFeature IPlayerFeatureProvider.GetPlayerFeature(PlayerProgress progress) => this;
    IPlayerFeature IPlayerFeatureProvider.GetPlayerFeature(PlayerCredentials progress) => this;
    IConfigFeature IConfigFeatureProvider.GetConfigFeature() => this;
    void IDisposable.Dispose() { }

    Task<IModelDatabase> IConfigFeature.GetModel(string configUrl, string modelVersion) => Task.FromResult<IModelDatabase>(_models);
    Task<string> IPlayerFeature.ReplaceWith(PlayerCredentials actual) => Task.FromResult(_answer!);
    Task<string> IPlayerFeature.MoveTo(PlayerCredentials obsolete) => Task.FromResult(_answer!);

    Task<ContextState> IGameFeature.FetchState()
    {
        _log.Add("fetch");
        return _failure is null ? Task.FromResult(new ContextState(_stored, "", Now)) : Task.FromException<ContextState>(_failure);
    }

    Task<Inbox> IGameFeature.CheckInbox() => Task.FromResult(new Inbox());
    Task IGameFeature.ExecuteCommand(CommandBatch batch) => Task.CompletedTask;
    Task IGameFeature.PrepareCommands(CommandBatch batch) => Task.CompletedTask;

    bool IGameFeatureCache.IgnoreSnapshot => false;
    Task<SavedBlob?> IGameFeatureCache.GetLocalState() => Task.FromResult<SavedBlob?>(null);
    /// <summary>
    /// The snapshot is built anew from _cached at each call and carries no local state.
    /// </summary>
    Task<ContextSnapshot?> IGameFeatureCache.GetSnapshot() =>
        Task.FromResult(_cached is null ? null : new ContextSnapshot(new ContextSnapshotData(_models, _cached, null), Now));
    Task IGameFeatureCache.UpdateSnapshot(PlayerContext context) => Task.CompletedTask;

    Task IGameFeatureCache.ResetSnapshot()
    {
        _log.Add("reset");
        _cached = null;
        return Task.CompletedTask;
    }

    void ICommandInbox.ReceiveCommand(Command command) { }
}
