using Game.Protobuf;
using Shared.Game.Commands;

namespace Shared.App.Features.Game.Model;

[ProtoContract(54)]
public class Inbox
{
    [ProtoMember(1)] private CommandPack[]? _commands;

    public CommandPack[] Commands => _commands ??= [];

    [ProtoContract(52)]
    public class Message
    {
        [ProtoMember(1)] private Inbox _value;
    }
}
