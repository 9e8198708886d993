using System.Buffers.Binary;
using System.Text;

namespace Game.Protobuf;

/// <summary>Stored games name the same cats and buildings again and again. This keeps one string for each short text.</summary>
internal sealed class TextCache
{
    [ThreadStatic] private static TextCache? t_ofThisThread;

    private readonly string?[] _texts = new string?[8192];

    public static TextCache OfThisThread => t_ofThisThread ??= new TextCache();

    public string Get(ReadOnlySpan<byte> utf8)
    {
        if (utf8.Length is < 8 or > 64) return Encoding.UTF8.GetString(utf8);
        // Names differ at their ends: "TentLevel12", "TentLevel13".
        var ends = BinaryPrimitives.ReadUInt64LittleEndian(utf8) ^ BinaryPrimitives.ReadUInt64LittleEndian(utf8[^8..]) * 0x9E3779B97F4A7C15;
        ref var text = ref _texts[ends * 0x9E3779B97F4A7C15 >> 51];
        return text is not null && Ascii.Equals(utf8, text) ? text : text = Encoding.UTF8.GetString(utf8);
    }
}
