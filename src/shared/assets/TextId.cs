/*
 * Couples a text's key with an optional number; conversions to a string keep only the key.
 */
using Game.Protobuf;

namespace Shared.Assets;

/// <summary>The key of a text, with an optional number.</summary>
[ProtoContract(148)]
public record struct TextId(string? Key, decimal? Count = null) : IComparable<TextId>
{
    public static TextId None => default;

    [ProtoMember(1)] public string? Key { get; set; } = Key;
    [ProtoMember(2)] public decimal? Count { get; set; } = Count;

    public readonly bool HasValue => !string.IsNullOrEmpty(Key);

    public static TextId Parse(string? s) => new(s);
    /// <summary>
    /// Returns a copy with the number replaced; this value keeps its own.
    /// </summary>
    public readonly TextId ToCount(decimal count) => new(Key, count);

    public readonly int CompareTo(TextId other)
    {
        var byKey = string.CompareOrdinal(Key, other.Key);
        // For equal keys, no number sorts before any number, even a negative one: null, -1, 2.
        return byKey != 0 ? byKey : Nullable.Compare(Count, other.Count);
    }

    public override readonly string ToString() => Key ?? "";

    /// <summary>
    /// Unlike ToString, gives null for a missing key.
    /// </summary>
    public static implicit operator string?(TextId id) => id.Key;
}
