using Moxa.Content.Checks;
using Moxa.Content.Source;

namespace ContentTests;

public class TextTests
{
    [Theory]
    [InlineData(typeof(TextsAreComplete), "a\tOne\nb\tTwo", "a\tUn", "'b' has no text in 'fr'.")]
    [InlineData(typeof(TextsTakeTheSameValues), "a\t{id_cat} has {0}", "a\t{id_chat} a {0}", "'a' has the gaps {0} {id_chat} and in 'en' {0} {id_cat}.")]
    [InlineData(typeof(FrenchKeepsItsSpaces), "a\tOh!", "a\tOh !", "'a' has a space at which a line could break before a mark. It takes a no-break space.")]
    [InlineData(typeof(SpeechFitsItsBubble), "mg.a\tMm", "mg.a\tMmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmm", "'mg.a' has 138 letters; a bubble holds 135.")]
    public void A_slip_in_the_texts_is_found(Type check, string english, string french, string problem)
    {
        using var design = new TestDesign().Write("../texts/en.tsv", $"key\ttext\n{english}\n").Write("../texts/fr.tsv", $"key\ttext\n{french}\n");
        Assert.Equal([problem], ((ICheck)Activator.CreateInstance(check)!).Find(design.ReadAll()).Select(found => found.What));
    }

    [Fact]
    public void A_key_has_one_text()
    {
        using var design = new TestDesign().Write("../texts/en.tsv", "key\ttext\na\tOne\na\tTwo\n");
        Assert.Equal("texts/en.tsv:3: 'a' has a text already, at texts/en.tsv:2.", Assert.Throws<ContentException>(design.ReadAll).Message);
    }
}
