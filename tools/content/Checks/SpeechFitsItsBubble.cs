namespace Moxa.Content.Checks;

/// <summary>What a cat says has to be short enough to be read in a bubble before the cat walks away.</summary>
public sealed class SpeechFitsItsBubble : ICheck
{
    private const int Longest = 130;
    private static readonly string[] _spoken = ["tutor.text.", "tutor_", "summon.", "dream.", "thevent.moon.", "mg."];

    public IEnumerable<Problem> Find(Contents contents) =>
        from text in contents.Languages.SelectMany(language => language.All)
        where text.Words.Length > Longest && _spoken.Any(start => text.Key.StartsWith(start, StringComparison.Ordinal))
        select text.Wrong($"has {text.Words.Length} letters; a bubble holds {Longest}.");
}
