/*
 * Measures labels once they are laid out: hidden tags, shrinking, wrapping and gradual writing,
 * and checks which letters the theme's fonts have. The helper Label loads each one at font size
 * 20, and widths are taken from measured labels instead of fixed numbers.
 */
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

public sealed class TextTests : UiTest
{
    /// <summary>
    /// The text is escaped so that its tags reach the label as characters and not as XML nodes.
    /// </summary>
    private Label Label(string text, string attributes = "") =>
        Load($"<label fontSize='20' {attributes} text='{System.Security.SecurityElement.Escape(text)}'/>").Get<Label>()!;

    /// <summary>
    /// A known tag counts nothing and a sprite counts as one character. The unknown colour leaves
    /// its 12 characters visible, which makes 15 with "Cat". The cat counts once, though it takes
    /// two UTF-16 units.
    /// </summary>
    [Theory]
    [InlineData("Cat", 3)]
    [InlineData("<color=#5DB45C>Cat</color>s", 4)]
    [InlineData("<color=leaf>Cat</color>", 3)]
    [InlineData("<color=fish>Cat", 15)]
    [InlineData("<sprite=\"Currencies\" name=\"coin\"> 5", 3)]
    [InlineData("1 < 2 > 0", 9)]
    [InlineData("Žluťoučký 🐈", 11)]
    public void Tags_are_hidden_and_unknown_tags_are_shown_as_text(string text, int characters) =>
        Assert.Equal(characters, Label(text).CharacterCount);

    [Fact]
    public void Text_that_is_too_long_shrinks_a_little_and_then_wraps()
    {
        var label = Label("Moonlit Manor", "font='speak' autoSize='true' wraps='true' size='300 60'");
        Assert.Equal(20, label.ShownSize);
        var width = label.PreferredWidth;
        label.Rect.SetSize(new(width * 0.9f, 60));
        Assert.Equal(18, label.ShownSize, 0.1f);
        // One line would need a size of about 12 here, so the text wraps at its full 20 instead.
        // At a height of 40 the two lines have to shrink as well.
        label.Rect.SetSize(new(width * 0.6f, 60));
        Assert.Equal(20, label.ShownSize);
        label.Rect.SetSize(new(width * 0.6f, 40));
        Assert.InRange(label.ShownSize, 16, 19);
        label.Rect.SetSize(new(width * 0.5f, 60));
        Assert.Equal(2, label.LineCount);
    }

    [Theory]
    [InlineData("The moon has gone out for milk", 0.97f, "The moon has gone out")]
    [InlineData("Moonlight sonata", 0.9f, "Moonlight")]
    [InlineData("The moon has gone out.\nMilk", 2, "The moon has gone out.")]
    public void No_word_is_left_alone_on_the_last_line_if_that_takes_no_further_line(string text, float room, string longestLine)
    {
        var width = Label(longestLine).PreferredWidth;
        var label = Label("", "wraps='true'");
        // The text is set here because XML reads a line break in an attribute as a space.
        label.Text = text;
        label.Rect.SetSize(new(label.PreferredWidth * room, 200));
        Assert.Equal((2, width), (label.LineCount, label.TextSize.X));
    }

    [Fact]
    public void A_text_can_write_itself_letter_by_letter()
    {
        var label = Label("Psst! Who is there?");
        int Drawn()
        {
            World.Canvases.Draw();
            return World.Canvases.Picture.Indices.Length / 6;
        }
        Assert.Equal(16, Drawn());
        // Spaces count as characters but draw nothing, so "Psst! W" gives 6 pictures of six
        // indices each.
        label.VisibleCharacters = 7;
        Assert.Equal(6, Drawn());
        label.VisibleCharacters = 0;
        Assert.Equal(0, Drawn());
    }

    [Fact]
    public void Letters_that_the_speaking_font_lacks_come_from_the_other()
    {
        var theme = World.Canvases.Theme;
        foreach (var letter in "AzÀžŘřЖщЁїЇґ0%…–«»")
            Assert.True(theme.Font("speak").Has(letter) || theme.Font("explain").Has(letter), $"Nobody draws '{letter}'.");
    }
}
