/*
 * Converts between the engine-style float vector and a serializable position, implicitly in both
 * directions.
 */
using System.Numerics;
using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>A position in the town. Stored as decimals, because every machine writes them in the same way.</summary>
[ProtoContract(115)]
public record struct CatPosition
{
    /// <summary>
    /// The casts throw an OverflowException for NaN, infinity or values beyond the decimal range,
    /// and round to about seven significant digits.
    /// </summary>
    public CatPosition(float x, float y, float z) => (X, Y, Z) = ((decimal)x, (decimal)y, (decimal)z);

    [ProtoMember(1)] public decimal X { get; set; }
    [ProtoMember(2)] public decimal Y { get; set; }
    [ProtoMember(3)] public decimal Z { get; set; }

    /// <summary>
    /// True only if all three coordinates are exactly 0; 0.001 already counts as a position.
    /// </summary>
    public readonly bool IsZero() => this == default;

    /// <summary>
    /// Overflow in the product may wrap, as a hash needs only to be equal for equal positions.
    /// </summary>
    public override readonly int GetHashCode() => unchecked(X.GetHashCode() * Y.GetHashCode()) ^ Z.GetHashCode();
    public override readonly string ToString() => $"X:{X}, Y:{Y}, Z:{Z}";

    public static implicit operator CatPosition(Vector3 vector) => new(vector.X, vector.Y, vector.Z);
    public static implicit operator Vector3(CatPosition position) => new((float)position.X, (float)position.Y, (float)position.Z);
}
