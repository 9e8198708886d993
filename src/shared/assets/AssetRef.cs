/*
 * Pairs an asset's path with an optional bundle id, as a value that can be serialized, compared
 * and sorted.
 */
using Game.Protobuf;

namespace Shared.Assets;

/// <summary>The path of an asset.</summary>
[ProtoContract(146)]
public record struct AssetRef(string? Path, string? BundleId = null) : IComparable<AssetRef>
{
    public static AssetRef None => default;

    [ProtoMember(1)] public string? Path { get; set; } = Path;
    [ProtoMember(2)] public string? BundleId { get; set; } = BundleId;

    /// <summary>
    /// Ignores BundleId. An empty path counts as no value, yet doesn't equal None, whose path is
    /// null.
    /// </summary>
    public readonly bool HasValue => !string.IsNullOrEmpty(Path);

    public static AssetRef Parse(string? s) => new(s);

    public readonly int CompareTo(AssetRef other)
    {
        // Ordinal, so the order doesn't depend on the culture; null comes first.
        var byPath = string.CompareOrdinal(Path, other.Path);
        return byPath != 0 ? byPath : string.CompareOrdinal(BundleId, other.BundleId);
    }

    public override readonly string ToString() => $"Path: '{Path}', BundleId: '{BundleId}'";
}
