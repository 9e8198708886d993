/*
 * Carries a player's waiting commands from the server, wrapped in a message so that they can
 * travel as an answer.
 */
using Game.Protobuf;
using Shared.App.Rpc;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model;

/// <summary>The commands that the server has for a player, such as gifts.</summary>
[ProtoContract(54)]
public class Inbox
{
    public Inbox() { }
    public Inbox(CommandPack[] commands) => _commands = commands;

    [ProtoMember(1)] private CommandPack[]? _commands;

    /// <summary>
    /// A missing array is replaced by an empty one on first read, so callers needn't check for
    /// null.
    /// </summary>
    public CommandPack[] Commands => _commands ??= [];

    public Message Wrap() => new(this);

    [ProtoContract(52)]
    public class Message : IRpcMessage
    {
        public Message() { }
        public Message(Inbox value) => _value = value;

        [ProtoMember(1)] private Inbox _value;

        public object? Value => _value;
        public string? Error => null;
    }
}
