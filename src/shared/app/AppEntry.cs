using Shared.App.Model;
using Shared.Game;

namespace Shared.App;

/// <summary>The device on which the game is played.</summary>
public interface IAppDevice
{
    PlayerProgress LocalProgress { get; }
    ICommandInbox Inbox { get; }

    /// <summary>Switches the device to another game, and restarts the client with that game.</summary>
    void Reload(PlayerProgress progress);
}

public interface IAppEntry
{
    /// <summary>The game of this device, ready to be played.</summary>
    Task<IGameStateProcessor> GetLocalGame();

    /// <summary>An account's game, read-only. Null if the account has none.</summary>
    Task<IGameState?> GetRemoteGame(PlayerCredentials credentials);

    /// <summary>Links the device's game to an account, in place of the account's current game.</summary>
    Task MoveGameTo(PlayerCredentials to);

    /// <summary>Replaces the device's game with the account's.</summary>
    Task ReplaceGameWith(PlayerCredentials actual);
}

public sealed class AppEntry(IAppClientEnvironment clientEnvironment, IAppDevice device, TimeProvider time) : IAppEntry
{
    private readonly GameSynchronizer _synchronizer = new(
        clientEnvironment.GetConfigFeature(),
        clientEnvironment.GetGameFeature(device.LocalProgress),
        clientEnvironment.GetGameFeatureCache(),
        device.Inbox,
        time);

    public Task<IGameStateProcessor> GetLocalGame() => _synchronizer.GetProcessor();

    public async Task<IGameState?> GetRemoteGame(PlayerCredentials credentials)
    {
        var account = new GameSynchronizer(clientEnvironment.GetConfigFeature(),
            clientEnvironment.GetGameFeature(credentials), null, null, time);
        return (await account.ActualSnapshot)?.RevealState();
    }

    public async Task MoveGameTo(PlayerCredentials to)
    {
        var id = await clientEnvironment.GetPlayerFeature(device.LocalProgress).MoveTo(to);
        device.Reload(Progress(id, to));
    }

    public async Task ReplaceGameWith(PlayerCredentials actual)
    {
        var id = await clientEnvironment.GetPlayerFeature(device.LocalProgress).ReplaceWith(actual);
        var progress = Progress(id, actual);
        await clientEnvironment.GetGameFeatureCache().ResetSnapshot();
        device.Reload(progress);
    }

    // Throws if the server's answer contains no id: without one, the device couldn't find its game again.
    private static PlayerProgress Progress(string? id, PlayerCredentials credentials) =>
        string.IsNullOrEmpty(id) ? throw new AppException.UnknownMessage(id) : credentials.Progress(id);
}
