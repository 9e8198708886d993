/*
 * Checks how LText fills placeholders, follows the language, copes with a font it doesn't know and
 * writes its text step by step. Fill is static and is tested with plain strings; the other tests
 * use a label in a TestTown and read the result through Script.
 */
using Game.Localization;
using Game.Managers;
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Moxa.Engine.Ui.Text;

namespace ClientTests;

public sealed class LTextTests : IDisposable
{
    private readonly TestTown _town = new();
    private readonly LText _text;

    public LTextTests()
    {
        var o = _town.World.Create<RectTransform>("Label");
        o.Add<Label>();
        _text = o.Add<LText>();
    }

    public void Dispose() => _town.Dispose();

    /// <summary>
    /// Without values the placeholders stay as they are; with values, a missing one is marked with
    /// XX. A second opening brace starts the placeholder afresh, so "{a{b}c" replaces just "{b}".
    /// An image needs both sheet and name, or nothing is shown. The value of idHeader is itself a
    /// text id: if it is missing, its mark is looked up as an id and marked again, hence the double
    /// XX.
    /// </summary>
    [Fact]
    public void Values_stand_in_for_placeholders()
    {
        (string Text, string? Values, string Shown)[] cases =
        [
            ("Hello {name}", "name=Tom", "Hello Tom"),
            ("Hello {name}", null, "Hello {name}"),
            ("Hello {name}", "", "Hello XX_name_XX"),
            ("{a{b}c", "b=x", "{axc"),
            ("a}b", "", "a}b"),
            ("x{open", "", "x{open"),
            ("{}", "", "XX__XX"),
            ("{image}", "image=icons:coin", "<sprite=\"icons\" name=\"coin\">"),
            ("{image}", "image=coin", ""),
            ("{idHeader}!", "idHeader=ui.sync.button", "Carry on!"),
            ("{idHeader}", "", "XX_XX_idHeader_XX_XX"),
            ("{a} and {b}.", "a=1 b=2", "1 and 2."),
        ];
        // Null stays null, while an empty string becomes an empty dictionary; the two give
        // different results.
        foreach (var (text, values, shown) in cases)
            Assert.Equal(shown, LText.Fill(text, values?.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(v => v.Split('=')).ToDictionary(v => v[0], v => (object?)v[1])));
    }

    [Fact]
    public void Labels_follow_the_language_until_they_are_destroyed()
    {
        _text.ChangeTextId("ui.sync.button");
        Assert.Equal("Carry on", _text.Script!.Text);
        // Destroying a second game manager removes nothing of the first.
        _town.World.Create("Second").Add<GameManager>();
        _town.Run(seconds: 0.1);

        _town.Game.Localization.SetLocalization("fr");
        Assert.NotEqual("Carry on", _text.Script.Text);
        // An XX would mean that the French text is missing, which also differs from "Carry on".
        Assert.DoesNotContain("XX", _text.Script.Text);
        _text.Object.DestroyNow();
        _town.Game.Localization.SetLocalization("en");
        // The destroyed label keeps its French text, which shows that it no longer listens to the
        // language.
        Assert.NotEqual("Carry on", _text.Script.Text);
    }

    [Fact]
    public void A_label_with_an_unknown_font_keeps_it_and_is_logged()
    {
        _town.ExpectsErrors = true;
        // A real font file under a name that the game doesn't know.
        var runes = new Font("runes", File.ReadAllBytes(Path.Combine(ContentFolder.Path, "fonts", "Nunito-ExtraBold.ttf")));
        _text.Object.Add<Stone>();
        _text.Script!.Font = runes;
        _text.ChangeTextId("ui.sync.button");
        Assert.Equal(("Carry on", runes), (_text.Script.Text, _text.Script.Font));
        Assert.Equal("LText: Stone..Label", Assert.Single(_town.Errors).Message);
    }

    /// <summary>
    /// Puts the label into a popup, whose type name then appears in the logged message.
    /// </summary>
    private sealed class Stone : Popup;

    /// <summary>
    /// One step takes one frame, and one more frame ends it: two words need 3 frames, three letters
    /// 4, and an empty text 1.
    /// </summary>
    [Theory]
    [InlineData("ab cd", TeletypeType.Word, 3)]
    [InlineData("", TeletypeType.Letter, 1)]
    [InlineData("abc", TeletypeType.Letter, 4)]
    public void A_text_that_writes_itself_ends_a_frame_after_its_last_step(string text, TeletypeType type, int frames)
    {
        _text.Script!.Text = text;
        var end = _text.StartTeletype(type);
        for (var frame = 1; frame <= frames; frame++)
        {
            Assert.False(end.IsCompleted);
            _town.World.Step(1 / 60f);
        }
        Assert.True(end.IsCompleted);
        Assert.True(_text.Script.VisibleCharacters >= text.Length);
    }

    [Fact]
    public void A_text_writes_itself_no_slower_at_few_frames_a_second()
    {
        _text.Script!.Text = "abcdefghij";
        _text.StartTeletype(TeletypeType.Letter);
        _town.World.Step(1 / 15f);
        // A fifteenth of a second holds four steps of a sixtieth, so four letters appear in a
        // single frame.
        Assert.Equal(4, _text.Script.VisibleCharacters);
    }
}
