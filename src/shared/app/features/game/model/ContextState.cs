using Game.Protobuf;
using Shared.App.Rpc;
using Shared.Player;

namespace Shared.App.Features.Game.Model;

/// <summary>A player's saved game, as the server sends it.</summary>
[ProtoContract(151)]
public class ContextState
{
    public ContextState() { }

    public ContextState(SavedBlob? blob, string configUrl, DateTime now)
    {
        Blob = blob;
        DateData = now.ToBinary();
        ConfigUrl = configUrl;
    }

    /// <summary>The saved game. Null for a player who has none yet.</summary>
    [ProtoMember(2)] public SavedBlob? Blob { get; private set; }

    /// <summary>The server's time, in the binary form of <see cref="DateTime"/>.</summary>
    [ProtoMember(3)] public long DateData { get; private set; }

    /// <summary>The base address of the design data: append the version to it.</summary>
    [ProtoMember(4)] public string ConfigUrl { get; private set; }

    public Message Wrap() => new(this);

    [ProtoContract(188)]
    public class Message : IRpcMessage
    {
        public Message() { }
        public Message(ContextState value) => _value = value;

        [ProtoMember(1)] private ContextState _value;

        public object? Value => _value;
        public string? Error => null;
    }
}
