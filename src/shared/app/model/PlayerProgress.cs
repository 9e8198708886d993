using Game.Protobuf;

namespace Shared.App.Model;

/// <summary>Which saved game is played, and the account it belongs to.</summary>
[ProtoContract(242)]
public sealed record PlayerProgress
{
    public PlayerProgress() { }

    public PlayerProgress(string playerId, PlayerCredentials? source)
    {
        PlayerId = playerId;
        Source = source;
    }

    [ProtoMember(1)] public string PlayerId { get; private set; }

    /// <summary>The account that the game belongs to. Null for a game that exists only on this device.</summary>
    [ProtoMember(2)] public PlayerCredentials? Source { get; private set; }

    public static PlayerProgress CreateLocal(string id) => new(id, null);
    public static PlayerProgress CreateRemote(string id, PlayerCredentials credentials) => new(id, credentials);

    public override string ToString() => PlayerId;
}
