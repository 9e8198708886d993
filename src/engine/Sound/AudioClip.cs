using System.Buffers.Binary;

namespace Moxa.Engine.Sound;

/// <summary>A sound file. Its length is read from the file, so it is known without a sound device.</summary>
/// <param name="Length">Seconds.</param>
public sealed record AudioClip(string Name, string Path, float Length)
{
    /// <summary>Reads an Ogg Vorbis file.</summary>
    public static AudioClip Read(string name, string path) => new(name, path, ReadLength(path));

    private static float ReadLength(string path)
    {
        using var file = File.OpenRead(path);
        Span<byte> start = stackalloc byte[64];
        file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        // The first page holds the header: after its mark come version (4 bytes), channels (1) and samples a second (4).
        var header = start.IndexOf("\u0001vorbis"u8);
        if (!start.StartsWith("OggS"u8) || header < 0) throw new InvalidDataException($"{path} is no Ogg Vorbis file.");
        var samplesPerSecond = BinaryPrimitives.ReadUInt32LittleEndian(start[(header + 12)..]);

        // Every page holds the number of samples up to its end, so the last one holds the total. A page has at most 65 kB.
        var end = new byte[Math.Min(file.Length, 1 << 16)];
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);
        var lastPage = end.AsSpan().LastIndexOf("OggS"u8);
        if (lastPage < 0) throw new InvalidDataException($"{path} ends in the middle.");
        return BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(lastPage + 6)) / (float)samplesPerSecond;
    }
}
