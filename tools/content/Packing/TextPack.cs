using System.Text;
using Moxa.Content.Texts;

namespace Moxa.Content.Packing;

/// <summary>
/// The texts as the game reads them: one file with the languages and keys, and one for each language with a text for each key.
/// </summary>
public static class TextPack
{
    public static IEnumerable<(string Name, byte[] Bytes)> Write(IReadOnlyList<Language> languages)
    {
        string[] keys = [.. languages.SelectMany(language => language.All).Select(text => text.Key).Distinct()];
        yield return ("Config", Bytes(file =>
        {
            file.Write(languages[0].Code);
            WriteList(file, [.. languages.Select(language => language.Code)]);
            WriteList(file, keys);
        }));
        foreach (var language in languages)
            yield return (language.Code, Bytes(file => { foreach (var key in keys) file.Write(language[key]?.Words ?? ""); }));
    }

    private static void WriteList(BinaryWriter file, string[] list)
    {
        file.Write(list.Length);
        foreach (var item in list) file.Write(item);
    }

    private static byte[] Bytes(Action<BinaryWriter> write)
    {
        using var bytes = new MemoryStream();
        using (var file = new BinaryWriter(bytes, Encoding.UTF8)) write(file);
        return bytes.ToArray();
    }
}
