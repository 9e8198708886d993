using Moxa.Content.Source;
using Moxa.Content.Texts;

namespace Moxa.Content.Checks;

/// <summary>What checks ask of the texts, and how they complain about one.</summary>
public static class TextQuestions
{
    /// <summary>Says what is wrong with a text, and names it.</summary>
    public static Problem Wrong(this Text text, string what) => new(new Origin(text.Place, null), $"'{text.Key}' {what}");

    public static IEnumerable<Text> French(this Contents contents) =>
        contents.Languages.FirstOrDefault(language => language.Code == "fr")?.All ?? [];
}
