using System.IO.Compression;
using System.Text;
using Util;

namespace Moxa.Content.Source;

/// <summary>
/// The town's cells, drawn as text: a digit or letter is the place (0 to 9, A, B …) that a cell belongs to, a dot the sea.
/// A # belongs to the place on its left, and nothing can be built on it.
/// </summary>
public static class TownMap
{
    private const string Places = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZ";
    private const char Reserved = '#';
    private const byte Unusable = 1;

    public static List<Row> Read(string path, string shownAs)
    {
        var lines = File.ReadAllLines(path, Encoding.UTF8);
        var width = lines.Max(line => line.Length);
        var states = new List<byte>();
        var ids = new List<byte>();
        for (var y = 0; y < lines.Length; y++)
        {
            if (lines[y].Length != width)
                throw new ContentException(new Place(shownAs, y + 1), $"this row has {lines[y].Length} cells instead of {width}.");
            foreach (var cell in lines[y])
            {
                var id = cell == Reserved ? ids.LastOrDefault() : Places.IndexOf(cell, StringComparison.Ordinal);
                if (id < 0 && cell != '.') throw new ContentException(new Place(shownAs, y + 1), $"'{cell}' is no place.");
                ids.Add((byte)Math.Max(0, id));
                states.Add(id < 0 || cell == Reserved ? Unusable : (byte)0);
            }
        }
        return [new Row(new Place(shownAs, 1), new Dictionary<string, string>
        {
            ["width"] = $"{width}",
            ["height"] = $"{lines.Length}",
            ["left"] = (-width / 2).ToStringInvariant(),
            ["top"] = (-lines.Length / 2).ToStringInvariant(),
            ["states"] = Packed(states),
            ["ids"] = Packed(ids),
            ["heights"] = Packed(states.Select(_ => (byte)0)),
        })];
    }

    /// <summary>Unpacks the cells, one byte for each. Returns none if the text isn't a packed map.</summary>
    public static byte[] Unpacked(string packed)
    {
        try
        {
            using var zip = new GZipStream(new MemoryStream(Convert.FromBase64String(packed)), CompressionMode.Decompress);
            using var cells = new MemoryStream();
            zip.CopyTo(cells);
            return cells.ToArray();
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            return [];
        }
    }

    private static string Packed(IEnumerable<byte> cells)
    {
        using var bytes = new MemoryStream();
        using (var zip = new GZipStream(bytes, CompressionLevel.SmallestSize)) zip.Write([.. cells]);
        return Convert.ToBase64String(bytes.ToArray());
    }
}
