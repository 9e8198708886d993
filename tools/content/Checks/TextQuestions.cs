using Moxa.Content.Source;
using Moxa.Content.Texts;

namespace Moxa.Content.Checks;

/// <summary>Queries and messages about texts that several checks share.</summary>
public static class TextQuestions
{
    /// <summary>Creates a problem that names the text's key.</summary>
    public static Problem Wrong(this Text text, string what) => new(new Origin(text.Place, null), $"'{text.Key}' {what}");

    public static IEnumerable<Text> French(this Contents contents) =>
        contents.Languages.FirstOrDefault(language => language.Code == "fr")?.All ?? [];
}
