/*
 * Plays with controls through a scripted mouse and checks clicks, toggles, looks, cursor shapes
 * and paging, and also checks overlapping movements of a plain transform. The control tests load
 * XML with Load, which lays it out in one frame, then move Hand or set properties and step frames
 * so that the world takes the change in.
 */
using System.Numerics;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

public sealed class SelectableTests : UiTest
{
    /// <summary>
    /// Both cases release over the button, as the Hovered state at the end shows, so the last
    /// frame's way decides: 5 pixels still click, 30 don't. The 50 pixels of the frame before do no
    /// harm.
    /// </summary>
    [Theory, InlineData(5, 1), InlineData(30, 0)]
    public void A_release_while_the_pointer_moves_fast_is_no_click(float lastStep, int expected)
    {
        var button = Load("<button size='400 200'/>").Get<UiSelectable>()!;
        var clicks = 0;
        button.OnClick += () => clicks++;
        PointAt(button.Rect);
        Hand.Press();
        Frame();
        Hand.Pointer += new Vector2(50, 0);
        Frame();
        Hand.Pointer += new Vector2(lastStep, 0);
        Hand.Release();
        Frame();
        Assert.Equal(expected, clicks);
        Assert.Equal(ControlState.Hovered, button.State);
    }

    [Fact]
    public void Tabs_are_counted_by_their_index_and_only_a_click_raises_a_click()
    {
        var group =
            Load("<row class='UiToggleGroup'><tab text='1' toggleIndex='1'/><tab text='2' toggleIndex='0'/></row>").Get<UiToggleGroup>()!;
        // The list follows the order in the row, so tabs[1] is the tab with toggleIndex 0.
        // NotifyToggle(0) turns it on, and 7 belongs to no tab and changes nothing.
        var tabs = group.Object.AllInChildren<UiSelectable>();
        var clicks = 0;
        tabs[1].OnClick += () => clicks++;
        group.NotifyToggle(0);
        group.NotifyToggle(7);
        Assert.Equal((false, true, 0), (tabs[0].IsOn, tabs[1].IsOn, clicks));
        Click(tabs[1].Rect);
        Assert.Equal((true, 1), (tabs[1].IsOn, clicks));
    }

    [Fact]
    public void A_part_that_grows_under_quick_presses_comes_back_to_its_size()
    {
        var button = Load("<button size='200'><node ref='Looks' class='UiSelectableScale' name='Part' size='100' growth='2 2'/></button>");
        // A click takes three frames of 0.02 seconds and the next follows at once, so a press can
        // begin while the part is still changing. Its size at that moment must not become the size
        // it returns to.
        for (var i = 0; i < 3; i++) Click((RectTransform)button.Transform);
        Assert.True(Find(button, "Part").Size.X > 100);
        World.Run(1);
        Assert.Equal(new Vector2(100), Find(button, "Part").Size);
    }

    [Fact]
    public void All_words_of_a_button_that_is_out_of_use_are_grey_until_it_can_be_used()
    {
        var button = Load("""
            <row class='UiSelectable ControlLook' disabledTextColor='#808080'>
              <row ref='Content'><label text='Dig' color='white'/><row><label text='10' color='white'/></row></row>
            </row>
            """);
        var labels = button.AllInChildren<Label>();
        var white = labels[0].Color;
        var control = button.Get<Selectable>()!;
        control.Interactable = false;
        Frame();
        var grey = labels[0].Color;
        Assert.NotEqual(white, grey);
        Assert.Equal(grey, labels[1].Color);
        labels[1].Color = Color.Black;          // The player can't afford the price any more.
        control.Interactable = true;
        Frame();
        // A colour that was set while the control was out of use wins over the remembered one, so
        // only the first label turns white again.
        Assert.Equal([white, Color.Black], labels.Select(label => label.Color));
    }

    [Theory]
    [InlineData("<button size='200'/>", CursorShape.Hand)]
    [InlineData("<button size='200' interactable='false'/>", CursorShape.Arrow)]
    [InlineData("<card><bar stretch='0'/></card>", CursorShape.Hand)]
    [InlineData("<textField/>", CursorShape.Text)]
    public void The_pointer_shows_what_can_be_done(string xml, CursorShape shape)
    {
        PointAt((RectTransform)Load(xml).Transform);
        Assert.Equal(shape, World.Pointers.Cursor);
    }

    [Fact]
    public void The_arrows_of_a_strip_page_to_its_end_and_back()
    {
        var strip = Load("<strip size='600 300'><card/><card/><card/><card name='Last'/></strip>");
        // Find also looks at inactive objects, which the back arrow is at the start.
        var (back, forward) = (Find(strip, "BackArrow"), Find(strip, "ForwardArrow"));
        Frame();
        Assert.Equal((false, true), (back.Object.Active, forward.Object.Active));
        Click(forward);
        World.Run(1);
        Assert.Equal((true, false), (back.Object.Active, forward.Object.Active));
        PointAt(Find(strip, "Last"));
        Assert.Equal("Last", World.Pointers.Top.Object!.Parent!.Name);
        Click(back);
        World.Run(1);
        Assert.Equal(0, strip.Get<ScrollRect>()!.NormalizedPosition.X);
    }

    [Fact]
    public void Shakes_and_punches_that_overlap_end_where_they_began()
    {
        var thing = World.Create("Thing").Transform;
        thing.ShakePosition(new(5), seconds: 0.5f);
        World.Run(0.2);
        // The punch starts 0.2 seconds into the shake, when the thing is away from its place. If
        // it took that position as its rest, the thing would not end at zero. Both are over after
        // 0.7 of the 1.3 seconds.
        thing.PunchPosition(new(0, 9, 0), seconds: 0.5f);
        World.Run(0.1);
        Assert.True(thing.LocalPosition.Length() > 1);
        World.Run(1);
        Assert.True(thing.LocalPosition.Length() < 0.001f);
    }
}
