using Game.Protobuf;
using Shared.Game;
using Shared.Game.Commands;
using Shared.GameArea;
using Shared.Models;
using Shared.Platform.Messages;
using Shared.Utilities;

namespace Shared.Player;

/// <summary>One player's loaded game. Only commands change it.</summary>
public sealed class PlayerContext : IPlayerContext, IGameState
{
    /// <param name="models">The design data that the game runs on.</param>
    /// <param name="player">The saved game. Null begins a new one.</param>
    /// <param name="localState">The state that only the player's device stores.</param>
    /// <param name="now">The present time (UTC), at which a new game begins.</param>
    public PlayerContext(IModelDatabase models, SavedBlob? player, SavedBlob? localState, DateTime now)
    {
        Models = models;
        Player = new PlayerState(this);
        ProtoContext = new ModelProtoContext(models);
        ProtoContext.SetReference(nameof(GameAreaState), Player.GameArea);
        if (player is null) Player.Setup(now);
        else Import(player, Player);
        if (localState?.Data is { Length: > 0 }) Import(localState, LocalState);
    }

    public PlayerState Player { get; }
    public TypedMessageDispatcher Dispatcher { get; } = new();
    public LocalState LocalState { get; } = new();
    public IModelDatabase Models { get; }
    public ModelProtoContext ProtoContext { get; }

    PlayerContext IGameState.Context => this;

    /// <summary>
    /// Exports the player's state. Only the server compresses it, because a device saves it every few seconds. The server is recognised by
    /// its empty local state: cats are only shown on devices.
    /// </summary>
    public SavedBlob ExportPlayer() => Export(Player, LocalState.IsEmpty());

    public SavedBlob ExportLocalState() => Export(LocalState, compress: false);

    /// <summary>Stores commands that ran here, until they are sent to the server.</summary>
    public void AddPendingCommands(Command[] commands) => LocalState.PendingCommands.AddRange(commands);

    public void RemovePendingCommands(Command[] commands)
    {
        var sent = new HashSet<Command>(commands);
        LocalState.PendingCommands.RemoveAll(sent.Contains);
    }

    public Command[] GetPendingCommands() => [.. LocalState.PendingCommands];

    private void Import(SavedBlob blob, object target)
    {
        var data = blob.IsCompressed ? CompressionUtils.Decompress(blob.Data!) : blob.Data!;
        ProtoSerializer.Instance.Deserialize(data, target, target.GetType(), ProtoContext);

        // The town clears this reference after it was loaded. Set it again for the local state, which is read next and refers to units.
        ProtoContext.SetReference(nameof(GameAreaState), Player.GameArea);
    }

    private SavedBlob Export(object source, bool compress)
    {
        var data = ProtoSerializer.Instance.Serialize(source);
        if (data.Length == 0) throw new ExportContextException();
        return new SavedBlob(compress ? CompressionUtils.Compress(data) : data, Models.ModelVersion, compress);
    }
}
