/*
 * Identifies a picture by its path and an optional bundle id, both of which count for equality and
 * order.
 */
using Game.Protobuf;

namespace Shared.Assets;

/// <summary>The path of a picture.</summary>
[ProtoContract(147)]
public record struct SpriteRef(string? Path, string? BundleId = null) : IComparable<SpriteRef>
{
    public static SpriteRef None => default;

    [ProtoMember(1)] public string? Path { get; set; } = Path;
    [ProtoMember(2)] public string? BundleId { get; set; } = BundleId;

    public readonly bool HasValue => !string.IsNullOrEmpty(Path);

    /// <summary>
    /// Takes the whole text as the path without splitting or checking it, so BundleId stays null
    /// and null gives None.
    /// </summary>
    public static SpriteRef Parse(string? s) => new(s);

    /// <summary>The path without its folders.</summary>
    public readonly string GetFileName() => Path is null ? "" : Path[(Path.LastIndexOf('/') + 1)..];

    public readonly int CompareTo(SpriteRef other)
    {
        // The bundle id decides only between equal paths: ("a", null) comes before ("a", "x"), and
        // both before ("b", null).
        var byPath = string.CompareOrdinal(Path, other.Path);
        return byPath != 0 ? byPath : string.CompareOrdinal(BundleId, other.BundleId);
    }

    public override readonly string ToString() => $"Path: '{Path}', BundleId: '{BundleId}'";
}
