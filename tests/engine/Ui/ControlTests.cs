/*
 * Checks the controls as a player uses them. A test builds a piece of interface from XML with
 * Load, moves and presses the simulated Hand, and runs frames so that the world notices. Input set
 * on Hand stays until the test changes it, so a button, wheel or typed text has to be taken back
 * once a frame has seen it. Helpers such as Click and Drag do this for the pointer; the order of
 * input and frames is part of what is checked.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

public sealed class ControlTests : UiTest
{
    [Fact]
    public void A_button_is_clicked_where_it_is_seen_and_answers()
    {
        var clicks = 0;
        var button = Load("<button style='btn.green' text='Feed'/>");
        button.Get<Button>()!.OnClick += () => clicks++;
        var rect = (RectTransform)button.Transform;
        var image = button.Get<Image>()!;

        PointAt(rect);
        Frame();
        Assert.Equal("btn_green_hover", image.Sprite!.Name);
        Hand.Press();
        Frame(2);
        Assert.Equal(("btn_green_pressed", -8f), (image.Sprite!.Name, Find(button, "Row").Shift.Y));
        // Moved away before the release, so the press must not count as a click. The frames after
        // it let the shifted row return to 0.
        Hand.Pointer = new(5, 5);
        Frame();
        Hand.Release();
        Frame(9);
        Assert.Equal(("btn_green", 0f, 0), (image.Sprite!.Name, Find(button, "Row").Shift.Y, clicks));
        Click(rect);
        Assert.Equal(1, clicks);

        button.Get<Button>()!.Interactable = false;
        Click(rect);
        Assert.Equal(("btn_disabled", 1), (image.Sprite!.Name, clicks));
    }

    /// <summary>
    /// Click aims at the middle of B. The image of 300 comes later and covers the button of 200
    /// unless it, or the group around it, lets hits through. In the mask case the button's middle
    /// is 100 below the top, but the mask shows only the first 50. On a card a bar passes the click
    /// on, whereas a range keeps it for itself.
    /// </summary>
    [Theory]
    [InlineData("<node><button name='B' size='200'/></node>", true)]
    [InlineData("<node><button name='B' size='200'/><image size='300'/></node>", false)]
    [InlineData("<node><button name='B' size='200'/><image size='300' takesHits='false'/></node>", true)]
    [InlineData("<node><button name='B' size='200'/><node class='CanvasGroup' takesHits='false'><image size='300'/></node></node>", true)]
    [InlineData("<node class='CanvasGroup' interactable='false'><button name='B' size='200'/></node>", false)]
    [InlineData("<node class='Mask' size='50' anchor='top'><button name='B' size='200' anchor='top'/></node>", false)]
    [InlineData("<card name='B'><bar width='180' anchor='center'/></card>", true)]
    [InlineData("<card name='B'><range width='180' anchor='center'/></card>", false)]
    public void The_pointer_hits_only_what_is_visible(string xml, bool reached)
    {
        var clicks = 0;
        var root = Load(xml);
        root.InChildren<Button>()!.OnClick += () => clicks++;
        Click(Find(root, "B"));
        Assert.Equal(reached ? 1 : 0, clicks);
    }

    [Fact]
    public void The_canvas_with_the_higher_order_is_hit_first_unless_it_lets_the_pointer_through()
    {
        var low = Load("<image stretch='0' name='Low'/>");
        var top = World.Create<RectTransform>("Top").Add(new Canvas { Order = 5 });
        Loader.Create(File("<widget><image size='100' name='High'/></widget>"), top.Object);
        Frame();
        // The world's origin lies within the image High, and Low is stretched over its whole
        // canvas, so the pointer is over both.
        Hand.Pointer = World.Canvases.ToPixels(Vector3.Zero);
        Frame();
        Assert.Equal("High", World.Pointers.Top.Object!.Name);
        top.TakesHits = false;
        Frame();
        Assert.Same(low, World.Pointers.Top.Object);
        Assert.True(World.Pointers.IsOverUi);
    }

    [Fact]
    public void Of_the_toggles_in_a_group_one_is_on()
    {
        var tabs = Load("<row class='UiToggleGroup'><tab text='1' isOn='true'/><tab text='2'/><tab text='3'/></row>")
            .AllInChildren<UiSelectable>();
        string On() => string.Concat(tabs.Select(t => t.IsOn ? '1' : '0'));
        Click(tabs[1].Rect);
        Assert.Equal("010", On());
        // A second click on the tab that is on must not leave the group with none.
        Click(tabs[1].Rect);
        Assert.Equal("010", On());
        tabs[2].IsOn = true;
        Assert.Equal("001", On());

        // While the row is switched off, a second tab is turned on. Once the row is back, only the
        // one set last may be on.
        tabs[0].Object.Parent!.SetActive(false);
        tabs[0].IsOn = true;
        tabs[0].Object.Parent!.SetActive(true);
        Assert.Equal("100", On());
    }

    [Fact]
    public void A_list_follows_the_pointer_and_the_wheel_slides_on_and_stops_at_its_ends()
    {
        // The content is 600 high in a window of 300, which leaves 300 to scroll. The normalized
        // position is 1 at the top and 0 at the bottom.
        var root = Load("""
            <scrollList size="400 300" padding="0" gap="0">
                <button name="First" size="400 200"/> <node size="400 200"/> <node name="Last" size="400 200"/>
            </scrollList>
            """);
        var clicks = 0;
        Find(root, "First").Object.Get<Button>()!.OnClick += () => clicks++;
        var list = root.Get<ScrollRect>()!;
        Assert.Equal(1, list.NormalizedPosition.Y);

        // Dragging up by 100 moves a third of the way, to about 0.67. It begins on a button, which
        // must not take it for a click.
        Drag(Find(root, "First"), new(0, 100));
        Assert.Equal(0, clicks);
        var dragged = list.NormalizedPosition.Y;
        Assert.InRange(dragged, 0.5f, 0.75f);
        Frame(10);
        Assert.True(list.NormalizedPosition.Y < dragged, "It doesn't slide on.");
        Frame(300);
        Assert.Equal(Vector2.Zero, list.Velocity);

        PointAt(list.Rect);
        Hand.Wheel = -10;
        Frame();
        // The wheel would otherwise turn again in each of the next frames.
        Hand.Wheel = 0;
        Frame(60);
        Assert.Equal(0, list.NormalizedPosition.Y);
        list.Show(Find(root, "First"));
        Assert.Equal(1, list.NormalizedPosition.Y);
        // What is left is 200 high and fits into the window, so the list rests at its top.
        Find(root, "Last").Object.Destroy();
        Find(root, "First").Object.SetActive(false);
        Frame(2);
        Assert.Equal(1, list.NormalizedPosition.Y);
    }

    [Fact]
    public void A_list_that_is_held_still_stays_where_it_is_released()
    {
        var root = Load("""
            <scrollList size="400 300" padding="0" gap="0">
                <scrollList name="Short" size="400 200"> <node size="100"/> </scrollList> <button name="Long" size="400 3000"/>
            </scrollList>
            """);
        var list = root.Get<ScrollRect>()!;
        PointAt(list.Rect);
        Hand.Press();
        // Moves 150 in five frames, about 0.05 of the 2900 there are to scroll, so the place is
        // below 0.99. Holding still for 50 frames must then use up the speed, or the list would
        // slide on after the release.
        for (var i = 0; i < 5; i++)
        {
            Hand.Pointer += new Vector2(0, 30);
            Frame();
        }
        Frame(50);
        var place = list.NormalizedPosition;
        Assert.InRange(place.Y, 0, 0.99f);
        Hand.Release();
        Frame(10);
        Assert.Equal(place, list.NormalizedPosition);

        // The inner list has nothing to scroll, so dragging it moves the outer one.
        list.NormalizedPosition = new(0, 1);
        Drag(Find(root, "Short"), new(0, 100));
        Assert.NotEqual(Vector2.Zero, list.Velocity);
        PointAt(list.Rect);
        // A press stops a list that slides. After the drag by 100 the inner list reaches at most
        // 100 down, while the pointer is at 150, so Long is under it.
        Hand.Press();
        Frame();
        Assert.Equal(("Long", Vector2.Zero), (World.Pointers.Top.Object!.Name, list.Velocity));

        Hand.Pointer += new Vector2(0, 30);
        Frame();
        // The list is switched off in the middle of a drag and the button is released meanwhile,
        // so it doesn't see the drag's end itself. The wheel shows whether it still reacts
        // afterwards.
        root.SetActive(false);
        Frame();
        Hand.Release();
        Frame();
        root.SetActive(true);
        place = list.NormalizedPosition;
        PointAt(list.Rect);
        Hand.Wheel = -1;
        Frame();
        Assert.True(list.NormalizedPosition.Y < place.Y, "Closed while it was dragged, it moves no more.");
    }

    [Fact]
    public void What_a_mask_hides_takes_no_room_in_the_picture()
    {
        Load($"<scrollList size='400 300'>{string.Concat(Enumerable.Repeat("<listRow icon='coin' title='Coins'/>", 1000))}</scrollList>");
        // Loaded after the list and so drawn last: the final vertex must have its colour.
        var last = Load("<image color='#123456' size='10'/>").Get<Image>()!;
        World.Canvases.Draw();
        Assert.Equal(last.Color.Premultiplied(), World.Canvases.Picture.Vertices[^1].Color);
        // Four corners for the icon of each of the 1000 rows would already make 4000 vertices, so
        // the upper limit holds only if hidden rows are left out.
        Assert.InRange(World.Canvases.Picture.Vertices.Length, 100, 2000);
    }

    [Fact]
    public void A_slider_keeps_to_its_range_and_follows_the_pointer()
    {
        var slider = Load("<bar width='208' min='10' max='20' wholeNumbers='true' value='33'/>").Get<Slider>()!;
        // The 33 is cut down to the maximum of 20. A full bar fills 200 of its 208.
        Assert.Equal((20f, 1f, 200f), (slider.Value, slider.NormalizedValue, slider.Fill!.Size.X));
        // A bar doesn't take input until it is made interactable, so this click changes nothing.
        // The same click later hits the middle: 10 + 0.5 * 10 = 15, with half of the 200 filled.
        Click(slider.Rect);
        Assert.Equal(20, slider.Value);
        slider.Interactable = true;
        Click(slider.Rect);
        Assert.Equal((15f, 100f), (slider.Value, slider.Fill.Size.X));
    }

    [Theory]
    [InlineData("s", "s")]
    [InlineData("", "", Key.Backspace)]
    [InlineData("", "", Key.Delete)]
    [InlineData("", "two lines", Key.Control, Key.V)]
    [InlineData("s", "stown", Key.Left)]
    [InlineData("s", "towns", Key.Right)]
    public void An_edit_replaces_marked_text_and_an_arrow_leaves_it(string typed, string result, params Key[] keys)
    {
        var field = Load("<textField masked='true' maxLength='9'/>").Get<InputField>()!;
        // Pasted into a field of one line, the inner line break becomes a space and the last one
        // is dropped: "two lines", just the 9 characters allowed.
        World.Application.Clipboard = "two\r\nlines\n";
        Click(field.Rect);
        Type("tow");
        Type("n", Key.Control, Key.Q);       // Some systems report AltGr as Control and Alt.
        // Three ways to mark the whole text: Control with A, Control with Q and, for null, a
        // double click, which marks a word and here the text is just one.
        foreach (var mark in new[] { Key.A, Key.Q, default(Key?) })
        {
            field.Text = "town";
            if (mark is { } letter) Type("", Key.Control, letter);
            else for (var click = 0; click < 2; click++) Click(field.Rect);
            Assert.True(field.Mark.Object.ActiveSelf);
            // The keys come before the typed text: Left takes the caret to the start, giving
            // "stown", and Right to the end, giving "towns". Without keys the text replaces the
            // mark directly.
            Type("", keys);
            Type(typed);
            Assert.Equal((result, false), (field.Text, field.Mark.Object.ActiveSelf));
        }

        // Keys and text arrive in the same frame. The text is cleared before the second frame, in
        // which the keys go up, or it would be typed twice.
        void Type(string text, params Key[] keys)
        {
            foreach (var key in keys) Hand.Press(key);
            Hand.Typed = text;
            Frame();
            Hand.Typed = "";
            foreach (var key in keys) Hand.Release(key);
            Frame();
        }
    }

    [Theory, InlineData(1, "to the moonx"), InlineData(2, "to the x"), InlineData(3, "x")]
    public void A_double_click_marks_a_word_and_a_triple_click_the_whole_text(int clicks, string result)
    {
        var field = Load("<textField/>").Get<InputField>()!;
        field.Text = "to the moon";
        // One click sets the caret behind the last letter, so the x is added there. Two mark
        // "moon" and three all of it, which the x then replaces.
        for (var click = 0; click < clicks; click++) Click(field.Rect);
        Hand.Typed = "x";
        Frame();
        Assert.Equal(result, field.Text);
    }

    [Fact]
    public void A_double_click_on_a_button_that_opens_a_text_field_leaves_the_field_selected()
    {
        var root = Load("""
            <column>
              <button name='Open' style='btn.green' text='x'/>
              <button name='Next' style='btn.green' text='x'/>
              <textField name='Field'/>
            </column>
            """);
        var (open, field) = (Find(root, "Open"), Find(root, "Field"));
        open.Object.Get<Button>()!.OnClick += () =>
        {
            // Open disappears with the first click, so the second falls on whatever lies there
            // then. It must not take the selection from the field.
            open.Object.SetActive(false);
            World.Pointers.Select(field.Object);
        };
        Click(open);
        Click(open);
        Assert.Same(field.Object, World.Pointers.Selected);
    }

    [Fact]
    public void A_field_takes_what_is_typed_and_nothing_more_than_it_holds()
    {
        var field = Load("<textField maxLength='6'/>").Get<InputField>()!;
        var submitted = "";
        field.Submitted += text => submitted = text;
        void Strike(Key key)
        {
            Hand.Press(key);
            Frame();
            Hand.Release(key);
            Frame();
        }
        void Type(string text)
        {
            Hand.Typed = text;
            Frame();
            Hand.Typed = "";
        }

        // Nothing is selected yet, so this x must go nowhere.
        Type("x");
        Click(field.Rect);
        Type("<b>é");
        // The tag counts as plain characters: all four are shown and none is read as markup.
        Assert.Equal(("<b>é", 4), (field.Text, field.Label.CharacterCount));
        Strike(Key.Left);
        Strike(Key.Backspace);
        // After Left and Backspace the field holds "<bé" with the caret before the é. Three more
        // characters fit, the cat counting as one, so 345 is dropped.
        Type("🐈12345");
        Assert.Equal("<b🐈12é", field.Text);
        Strike(Key.Enter);
        // Enter has ended the editing, so the y isn't taken.
        Type("y");
        Assert.Equal(("<b🐈12é", field.Text), (submitted, submitted));

        Click(field.Rect);
        // Zero means no limit. The text grows far wider than the field, and the caret has to stay
        // within its right half.
        field.MaxLength = 0;
        Type(new string('m', 100));
        Assert.InRange(field.Caret.Position.X, 0, field.Rect.Size.X / 2);
        // Switching the field off ends its editing for good, so the z doesn't arrive after it is
        // back.
        field.Object.SetActive(false);
        Frame();
        field.Object.SetActive(true);
        Type("z");
        Assert.Equal('m', field.Text[^1]);
    }
}
