using Moxa.Content.Source;
using Util;

namespace Moxa.Content.Texts;

/// <summary>One language's table: a key and a text on each line, with \n for a new line inside a text.</summary>
public sealed class Language
{
    private readonly Dictionary<string, Text> _texts = [];

    public Language(string path, string shownAs)
    {
        Code = Path.GetFileNameWithoutExtension(path);
        File = shownAs;
        foreach (var row in Tables.ReadTsv(path, shownAs))
        {
            var text = new Text(row["key"]!, row["text"]!.Replace("\\n", "\n", StringComparison.Ordinal), row.Place);
            if (!_texts.TryAdd(text.Key, text))
                throw new ContentException(row.Place, $"'{text.Key}' has a text already, at {_texts[text.Key].Place}.");
        }
    }

    public string Code { get; }
    public string File { get; }
    public IEnumerable<Text> All => _texts.Values;
    public Text? this[string key] => _texts.GetValueOrDefault(key);

    /// <summary>The message for a key without a text.</summary>
    public string Misses(string key) => $"there is no text '{key}'.{Spelling.DidYouMean(key, _texts.Keys)}";

    /// <summary>
    /// All languages of a folder, English first, because players get English if the game doesn't have their own language.
    /// </summary>
    public static List<Language> ReadAll(string folder) =>
        [.. Directory.EnumerateFiles(folder, "*.tsv").Order(StringComparer.Ordinal)
            .Select(path => new Language(path, $"{Path.GetFileName(folder)}/{Path.GetFileName(path)}"))
            .OrderBy(language => language.Code != "en")];
}
