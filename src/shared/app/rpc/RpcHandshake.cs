/*
 * Tells the server who is connecting. Each constructor with parameters sets either Credentials or
 * Progress and leaves the other null, which tells the two kinds apart.
 */
using Game.Protobuf;
using Shared.App.Model;

namespace Shared.App.Rpc;

/// <summary>The first message on every connection. Names either an account, or a game and the client's version.</summary>
[ProtoContract(149)]
public class RpcHandshake
{
    public RpcHandshake() { }
    public RpcHandshake(PlayerCredentials credentials) => Credentials = credentials;

    public RpcHandshake(PlayerProgress progress, Version version)
    {
        Progress = progress;
        _androidVersion = version.ToString();
    }

    [ProtoMember(1)] public PlayerCredentials? Credentials { get; private set; }
    [ProtoMember(3)] public PlayerProgress? Progress { get; private set; }
    [ProtoMember(4)] private string? _iosVersion;
    [ProtoMember(5)] private string? _androidVersion;

    /// <summary>
    /// Null if the text is missing or can't be parsed. The constructor fills only the Android
    /// field, so a version 1.4.2 comes back from AndroidVersion, not from here.
    /// </summary>
    public Version? IosVersion => Version.TryParse(_iosVersion, out var version) ? version : null;
    public Version? AndroidVersion => Version.TryParse(_androidVersion, out var version) ? version : null;
}
