using System.Text;

namespace Orvanta.EventTracker.Impl.JsonFile;

/// <summary>A queue of lines in a file, for any thread: lines are appended at its end and removed from its start.</summary>
/// <param name="maxSize">The largest size of the file in bytes. If the file would grow beyond it, it loses its older half.</param>
public sealed class LineFile(string path, int maxSize = 10_000_000)
{
    private const byte LineFeed = (byte)'\n';

    private readonly Lock _lock = new();

    /// <summary>The number of bytes removed from the start. Positions include them, so they stay valid when the file shrinks.</summary>
    private long _removed;

    public void Append(string line)
    {
        var bytes = Encoding.UTF8.GetBytes($"\n{line}\n");
        lock (_lock)
        {
            if (AppendAndMeasure(bytes) <= maxSize) return;
            var all = File.ReadAllBytes(path);
            Cut(all, Array.IndexOf(all, LineFeed, all.Length / 2) + 1);
        }
    }

    /// <returns>The lines, each with the position at which the next line starts.</returns>
    public List<(string Text, long End)> Read()
    {
        byte[] all;
        long start;
        lock (_lock) (all, start) = (File.ReadAllBytes(path), _removed);

        List<(string, long)> lines = [];
        foreach (var line in all.AsSpan().Split(LineFeed))
        {
            var end = start + Math.Min(line.End.Value + 1, all.Length);
            if (line.End.Value > line.Start.Value) lines.Add((Encoding.UTF8.GetString(all.AsSpan(line)), end));
        }
        return lines;
    }

    /// <summary>Removes the lines before a position that <see cref="Read"/> has returned. Some of them may be gone already.</summary>
    public void RemoveUpTo(long position)
    {
        lock (_lock)
        {
            if (position > _removed) Cut(File.ReadAllBytes(path), (int)(position - _removed));
        }
    }

    /// <param name="line">
    /// The line, with a line feed before and after it. The first line feed is only written if a crash has cut the file's last line.
    /// </param>
    private long AppendAndMeasure(byte[] line)
    {
        using var file = File.OpenHandle(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
        var length = RandomAccess.GetLength(file);
        Span<byte> last = [LineFeed];
        if (length > 0) RandomAccess.Read(file, last, length - 1);
        var added = line.AsSpan(last[0] == LineFeed ? 1 : 0);
        RandomAccess.Write(file, added, length);
        return length + added.Length;
    }

    private void Cut(byte[] all, int count)
    {
        var draft = path + ".new";
        File.WriteAllBytes(draft, all.AsSpan(count));
        File.Move(draft, path, overwrite: true);
        _removed += count;
    }
}
