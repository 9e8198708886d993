/*
 * Turns operations on a player's game into typed calls over a connection. No method names the
 * player, because the connection's handshake has already done so.
 */
using Shared.App.Features.Game.Model;
using Shared.App.Features.Game.Model.Rpc;
using Shared.Game.Commands;
using Shared.Platform.Service;

namespace Shared.App.Features.Game;

/// <summary>The calls to the server that concern one player's game.</summary>
public interface IGameFeature
{
    Task<ContextState> FetchState();
    Task<Inbox> CheckInbox();
    Task ExecuteCommand(CommandBatch batch);
    Task PrepareCommands(CommandBatch batch);
}

public sealed class GameFeatureClient(IServiceMethod service) : IGameFeature
{
    public Task<ContextState> FetchState() => service.Call<GetStateCall, ContextState>(new GetStateCall());
    public Task<Inbox> CheckInbox() => service.Call<CheckInboxCall, Inbox>(new CheckInboxCall());

    /// <summary>
    /// A batch without commands completes at once and never reaches the server. The same holds for
    /// PrepareCommands.
    /// </summary>
    public Task ExecuteCommand(CommandBatch batch) =>
        IsEmpty(batch) ? Task.CompletedTask : service.Call<ExecuteBatchCall, object?>(new ExecuteBatchCall(batch));

    public Task PrepareCommands(CommandBatch batch) =>
        IsEmpty(batch) ? Task.CompletedTask : service.Call<PrepareBatchCall, object?>(new PrepareBatchCall(batch));

    /// <summary>
    /// Commands can be null as well as empty, and both count as nothing to send.
    /// </summary>
    private static bool IsEmpty(CommandBatch batch) => batch.Commands is null or [];
}
