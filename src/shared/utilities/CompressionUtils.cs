using System.Buffers.Binary;
using System.IO.Compression;

namespace Shared.Utilities;

/// <summary>Compresses messages, saved games and maps with gzip.</summary>
public static class CompressionUtils
{
    private static readonly ZLibCompressionOptions _level = new() { CompressionLevel = 6 };

    // An empty gzip stream. GZipStream writes nothing for empty data, but the other side expects a complete stream.
    private static readonly byte[] _empty = [0x1F, 0x8B, 8, 0, 0, 0, 0, 0, 0, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0];

    public static byte[] Compress(byte[] data)
    {
        if (data.Length == 0) return [.. _empty];
        using var result = new MemoryStream();
        using (var gzip = new GZipStream(result, _level, leaveOpen: true)) gzip.Write(data);
        return result.ToArray();
    }

    /// <summary>Returns the uncompressed size that the end of the gzip stream gives. In data from a stranger it may be wrong.</summary>
    public static int ReadSize(ArraySegment<byte> data) =>
        data.Count < sizeof(int) ? 0 : (int)Math.Min(int.MaxValue, BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(^sizeof(int)..)));

    public static byte[] Decompress(byte[] data) => Decompress(data, Array.MaxLength);

    /// <summary>Decompresses data up to a limit. Data from a stranger may expand to a thousand times its size.</summary>
    /// <exception cref="InvalidDataException">The uncompressed data has more than <paramref name="limit"/> bytes.</exception>
    public static byte[] Decompress(ArraySegment<byte> data, int limit)
    {
        using var source = new MemoryStream(data.Array!, data.Offset, data.Count);
        using var gzip = new GZipStream(source, CompressionMode.Decompress);
        using var result = new MemoryStream();
        var buffer = new byte[Math.Clamp(data.Count * 4L, 256, 81920)];
        while (gzip.Read(buffer) is var count and > 0)
        {
            if (result.Length + count > limit)
                throw new InvalidDataException($"More than {limit} bytes came out of {data.Count} packed ones.");
            result.Write(buffer, 0, count);
        }
        return result.ToArray();
    }
}
