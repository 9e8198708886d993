using Game.Protobuf;

namespace Shared.App.Model;

/// <summary>A player's account at a provider. Credentials with different tokens aren't equal.</summary>
[ProtoContract(266)]
public sealed record PlayerCredentials
{
    public PlayerCredentials() { }

    public PlayerCredentials(string userId, PlayerAccount account, string? keys)
    {
        UserId = userId;
        Account = account;
        Keys = keys;
    }

    [ProtoMember(1)] public string UserId { get; private set; }
    [ProtoMember(2)] public PlayerAccount Account { get; private set; }

    /// <summary>The token that the provider gave the player at sign-in.</summary>
    [ProtoMember(3)] public string? Keys { get; private set; }

    public string ProgressLink => $"{(int)Account + 45}{UserId}";

    public PlayerProgress Progress(string id) => PlayerProgress.CreateRemote(id, this);

    /// <summary>Leaves out the token, because this text ends up in logs.</summary>
    public override string ToString() => $"{Account} {UserId}";
}
