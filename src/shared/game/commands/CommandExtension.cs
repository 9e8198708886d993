using Game.Protobuf;
using Shared.Player;

namespace Shared.Game.Commands;

/// <summary>Packs commands for sending, and unpacks them on the other side.</summary>
public static class CommandExtension
{
    public static CommandPack Pack(this Command command) => new(
        ProtoSerializer.Instance.Serialize(command),
        ProtoSerializer.GetFullName(command.GetType(), includeGlobal: false),
        command.Sign);

    /// <summary>Packs a list of commands. A null command becomes a null pack, so that the indexes stay the same.</summary>
    public static CommandPack[] Pack(this IEnumerable<Command?> commands) => [.. commands.Select(command => command?.Pack()!)];

    /// <param name="pack">A command as it arrived.</param>
    /// <param name="context">Knows the design data that the command mentions.</param>
    public static Command Unpack(this CommandPack pack, IProtoContext? context)
    {
        var serializer = ProtoSerializer.Instance;
        var type = serializer.ResolveType(pack.Type);
        if (!type.IsAssignableTo(typeof(Command))) throw new InvalidCastException($"{type} is no command.");
        var command = serializer.Deserialize(pack.Data, null, type, context);
        return (Command)(command ?? throw new CommandPackException());
    }

    /// <summary>Unpacks all commands. Throws if one of them can't be read.</summary>
    public static Command[] Unpack(this IEnumerable<CommandPack> packs, IProtoContext? context) =>
        [.. packs.Select(pack => pack.Unpack(context))];

    public static Command[] Unpack(this IEnumerable<CommandPack> packs, PlayerContext context) => packs.Unpack(context.ProtoContext);
}
