using Game.Protobuf;

namespace Shared.GameArea;

/// <summary>A colour of the design data; each channel goes from 0 to 255.</summary>
[ProtoContract(58)]
public record struct IntColor(int R, int G, int B)
{
    /// <param name="packed">0xRRGGBB</param>
    public IntColor(int packed) : this((packed >> 16) & 0xFF, (packed >> 8) & 0xFF, packed & 0xFF)
    {
    }

    [ProtoMember(1)] public int R { get; set; } = R;
    [ProtoMember(2)] public int G { get; set; } = G;
    [ProtoMember(3)] public int B { get; set; } = B;

    /// <summary>Returns the colour as rich text expects it, such as #12AB3F.</summary>
    public readonly string GetAsSpecialString() => $"#{R:X2}{G:X2}{B:X2}";
}
