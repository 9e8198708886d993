/*
 * Runs the text checks on small English and French tables that TestDesign writes to disk, and
 * compares the exact wording of what they find. Paths start in the design folder, so ../texts lies
 * beside it and ../../src two levels up. Each test reads the folder through ReadAll, which is also
 * where a key with two texts fails, before a check can run.
 */
using Moxa.Content.Checks;
using Moxa.Content.Source;

namespace ContentTests;

public class TextTests
{
    /// <summary>
    /// Each row plants one mistake and expects that problem alone. In the second row the gaps are
    /// reported with {0} first, whatever their place in the sentence: '{id_chat} a {0}' becomes
    /// '{0} {id_chat}'.
    /// </summary>
    [Theory]
    [InlineData(typeof(TextsAreComplete), "a\tOne\nb\tTwo", "a\tUn", "'b' has no text in 'fr'.")]
    [InlineData(typeof(TextsTakeTheSameValues), "a\t{id_cat} has {0}", "a\t{id_chat} a {0}", "'a' has the gaps {0} {id_chat} and in 'en' {0} {id_cat}.")]
    [InlineData(typeof(FrenchKeepsItsSpaces), "a\tOh!", "a\tOh !", "'a' has a space at which a line could break before a mark. It takes a no-break space.")]
    [InlineData(typeof(FrenchNamesFit), "a\tFor {id_cat}, from {id_cat}", "a\tÀ {id_cat}, de {id_cat}", "'a' says 'de {id_cat}', and before some names that is wrong. Turn the sentence round.")]
    [InlineData(typeof(FrenchNamesFit), "a\tTo {id_building}", "a\tAller à {id_building}", "'a' says 'à {id_building}', and before some names that is wrong. Turn the sentence round.")]
    [InlineData(typeof(SpeechFitsItsBubble), "mg.a\tMm", "mg.a\tMmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmmm", "'mg.a' has 138 letters; a bubble holds 130.")]
    public void A_mistake_in_the_texts_is_found(Type check, string english, string french, string problem)
    {
        using var design = new TestDesign().Write("../texts/en.tsv", $"key\ttext\n{english}\n")
            .Write("../texts/fr.tsv", $"key\ttext\n{french}\n");
        Assert.Equal([problem], ((ICheck)Activator.CreateInstance(check)!).Find(design.ReadAll()).Select(found => found.What));
    }

    [Fact]
    public void Screens_and_code_name_texts_that_exist()
    {
        using var design = new TestDesign().Write("../texts/en.tsv", "key\ttext\nshop.buy\tBuy\nshop.page_1\tFood\n")
            .Write("../ui/Shop.xml", "<popup>\n<button text=\"shop.buy\"/><label text=\"shop.by\"/><label text=\"Hm.\"/></popup>")
            .Write("../../src/client/Shop.cs", "Open(\"shop.page_\");\nOpen(\"shop.tab_\", \"image.png\");\nMoon.Says(\"ship.buy\");");
        // 'shop.page_' passes because the key 'shop.page_1' begins with it, while no key begins
        // with 'shop.tab_'. Neither 'Hm.' nor 'image.png' is taken for a key.
        Assert.Equal(["ui/Shop.xml:2: there is no text 'shop.by'. Did you mean 'shop.buy'?", "../src/client/Shop.cs:2: there is no text 'shop.tab_'. Did you mean 'shop.buy'?", "../src/client/Shop.cs:3: there is no text 'ship.buy'. Did you mean 'shop.buy'?"],
            new KeysInUseHaveTexts().Find(design.ReadAll()).Select(problem => problem.ToString()));
    }

    [Fact]
    public void A_key_has_one_text()
    {
        using var design = new TestDesign().Write("../texts/en.tsv", "key\ttext\na\tOne\na\tTwo\n");
        Assert.Equal("texts/en.tsv:3: 'a' has a text already, at texts/en.tsv:2.", Assert.Throws<ContentException>(design.ReadAll).Message);
    }
}
