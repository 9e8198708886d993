using Game.Protobuf;
using Shared.Game.Commands;
using Shared.GameArea;

namespace Shared.Player;

/// <summary>The state that device and server both store: the player's profile and town.</summary>
[ProtoContract(38)]
public class PlayerState
{
    public PlayerState()
    {
    }

    public PlayerState(PlayerContext context)
    {
        Context = context;
        GameArea = new GameAreaState(this);
        Profile = new PlayerProfile(GameArea);
    }

    /// <summary>Null in a state that was deserialized on its own.</summary>
    public PlayerContext Context { get; }

    [ProtoMember(1)] public PlayerProfile Profile { get; private set; }
    [ProtoMember(2)] public GameAreaState GameArea { get; private set; }

    /// <summary>Begins a new game.</summary>
    public void Setup(DateTime currentTime) => GameArea.Setup(currentTime);

    public CommandBatch PackCommandBatch(IEnumerable<Command> commands) => new(Context.Models.ModelVersion, commands.Pack());

    [ProtoDeserialize]
    private void Deserialize(IProtoContext context) => context.SetReference(nameof(PlayerState), this);

    [ProtoDeserialized]
    private void Deserialized(IProtoContext context) => context.SetReference(nameof(PlayerState), null);
}
