using Game.Protobuf;

namespace Shared.Player;

/// <summary>A saved player state or local state.</summary>
[ProtoContract(39)]
public class SavedBlob
{
    public SavedBlob()
    {
    }

    public SavedBlob(byte[] data, string? modelVersion, bool isCompressed)
    {
        Data = data;
        ModelVersion = modelVersion;
        IsCompressed = isCompressed;
    }

    [ProtoMember(1)] public byte[]? Data { get; private set; }
    [ProtoMember(2)] public bool IsCompressed { get; private set; }

    /// <summary>The design data that the game ran on when it was saved.</summary>
    [ProtoMember(4)] public string? ModelVersion { get; private set; }

    public override string ToString() => $"Size: {Data?.Length ?? 0} bytesIsCompressed: {IsCompressed} ModelVersion: {ModelVersion}";
}

/// <summary>Saving a game has produced no data.</summary>
public sealed class ExportContextException : Exception;
