using System.Buffers.Binary;
using System.Text;

namespace Game.Protobuf;

/// <summary>Stored games mention the same design data again and again. This keeps one string for each name.</summary>
internal sealed class NameCache
{
    [ThreadStatic] private static NameCache? _ofThisThread;

    // Longer texts aren't names. The cache never forgets, so they would only fill the memory.
    private const int LongestName = 100;

    private readonly string?[] _names = new string?[8192];

    public static NameCache OfThisThread => _ofThisThread ??= new NameCache();

    public string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length is < 8 or > LongestName) return Encoding.UTF8.GetString(utf8);
        // The hash only uses the first and last 8 bytes, because similar names differ at their ends: "TentLevel12", "TentLevel13".
        var ends = BinaryPrimitives.ReadUInt64LittleEndian(utf8) ^ BinaryPrimitives.ReadUInt64LittleEndian(utf8[^8..]) * 0x9E3779B97F4A7C15;
        ref var name = ref _names[ends * 0x9E3779B97F4A7C15 >> 51];
        return name is not null && Ascii.Equals(utf8, name) ? name : name = Encoding.UTF8.GetString(utf8);
    }
}
