using System.Numerics;
using Game.Protobuf;

namespace Shared.GameArea.Cats;

/// <summary>The direction that a cat faces. Stored as decimals, because every machine writes them in the same way.</summary>
[ProtoContract(116)]
public record struct CatRotation
{
    public CatRotation(Quaternion rotation) =>
        (X, Y, Z, W) = ((decimal)rotation.X, (decimal)rotation.Y, (decimal)rotation.Z, (decimal)rotation.W);

    [ProtoMember(1)] public decimal X { get; set; }
    [ProtoMember(2)] public decimal Y { get; set; }
    [ProtoMember(3)] public decimal Z { get; set; }
    [ProtoMember(4)] public decimal W { get; set; }

    public override readonly string ToString() => $"X:{X}, Y:{Y}, Z:{Z}, W:{W}";

    public static implicit operator CatRotation(Quaternion rotation) => new(rotation);
    public static implicit operator Quaternion(CatRotation rotation) =>
        new((float)rotation.X, (float)rotation.Y, (float)rotation.Z, (float)rotation.W);
}
