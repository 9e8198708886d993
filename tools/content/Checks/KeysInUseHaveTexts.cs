using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Moxa.Content.Source;
using Moxa.Content.Texts;

namespace Moxa.Content.Checks;

/// <summary>
/// Screens and code also refer to texts by their keys. A key that ends with "." or "_" is only a prefix, to which the code appends a name:
/// at least one text's key has to begin with this prefix. In code, a literal counts as a key if it is passed to a method that takes a key,
/// or if its first word is also the first word of some text's key.
/// </summary>
public sealed partial class KeysInUseHaveTexts : ICheck
{
    public IEnumerable<Problem> Find(Contents contents)
    {
        if (contents.Languages is not [var language, ..]) return [];
        var starts = language.All.Select(text => text.Key.Split('.')[0]).Where(start => char.IsLower(start[0])).ToHashSet();
        return InScreens(contents.Folder).Concat(InCode(contents.Folder, starts))
            .Where(use => !Has(language, use.Key))
            .Select(use => new Problem(new Origin(use.Place, null), language.Misses(use.Key)));
    }

    private static bool Has(Language language, string key) => key[^1] is '.' or '_'
        ? language.All.Any(text => text.Key.StartsWith(key, StringComparison.Ordinal))
        : language[key] is not null;

    /// <summary>The attributes in screen files whose value looks like the key of a text.</summary>
    private static IEnumerable<(string Key, Place Place)> InScreens(string folder) =>
        from path in Files(Path.Combine(folder, "ui"), "*.xml")
        from attribute in XDocument.Load(path, LoadOptions.SetLineInfo).Descendants().Attributes()
        where attribute.Name.LocalName is "text" or "title" or "hint" && Key().IsMatch(attribute.Value)
        select (attribute.Value, new Place(Path.GetRelativePath(folder, path), ((IXmlLineInfo)attribute).LineNumber));

    private static IEnumerable<(string Key, Place Place)> InCode(string folder, HashSet<string> starts) =>
        from project in (string[])["client", "shared"]
        from path in Files(Path.Combine(folder, "../src", project), "*.cs")
        from line in File.ReadLines(path).Select((text, i) => (Text: text, Number: i + 1))
        from Match literal in Literal().Matches(line.Text)
        let key = literal.Groups["key"].Value
        where literal.Groups["call"].Success || starts.Contains(key.Split('.')[0])
        select (key, new Place(Path.GetRelativePath(folder, path), line.Number));

    private static IEnumerable<string> Files(string folder, string pattern) => Directory.Exists(folder)
        ? Directory.EnumerateFiles(folder, pattern, SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        : [];

    [GeneratedRegex(@"^[a-z][A-Za-z_]*(\.[A-Za-z0-9_]+)+$")]
    private static partial Regex Key();

    [GeneratedRegex(@"(?<call>\b(Says|AddText|AddTextPart|TextParams\.Format)\()?""(?<key>[a-z][a-z_]*\.[A-Za-z0-9_.]+)""")]
    private static partial Regex Literal();
}
