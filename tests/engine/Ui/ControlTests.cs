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
        button.Get<Button>()!.Click += () => clicks++;
        var rect = (RectTransform)button.Transform;
        var image = button.Get<Image>()!;

        PointAt(rect);
        Frame();
        Assert.Equal("btn_green_hover", image.Sprite!.Name);
        Hand.Press();
        Frame(2);
        Assert.Equal(("btn_green_pressed", -8f), (image.Sprite!.Name, Find(button, "Row").Shift.Y));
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

    [Theory]
    [InlineData("<node><button name='B' size='200'/></node>", true)]
    [InlineData("<node><button name='B' size='200'/><image size='300'/></node>", false)]
    [InlineData("<node><button name='B' size='200'/><image size='300' takesHits='false'/></node>", true)]
    [InlineData("<node><button name='B' size='200'/><node class='CanvasGroup' takesHits='false'><image size='300'/></node></node>", true)]
    [InlineData("<node class='CanvasGroup' interactable='false'><button name='B' size='200'/></node>", false)]
    [InlineData("<node class='Mask' size='50' anchor='top'><button name='B' size='200' anchor='top'/></node>", false)]
    public void The_pointer_reaches_what_is_seen(string xml, bool reached)
    {
        var clicks = 0;
        var root = Load(xml);
        root.InChildren<Button>()!.Click += () => clicks++;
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
        var tabs = Load("<row class='ToggleGroup'><tab text='1' isOn='true'/><tab text='2'/><tab text='3'/></row>").AllInChildren<Toggle>();
        string On() => string.Concat(tabs.Select(t => t.IsOn ? '1' : '0'));
        Click(tabs[1].Rect);
        Assert.Equal("010", On());
        Click(tabs[1].Rect);
        Assert.Equal("010", On());
        tabs[2].IsOn = true;
        Assert.Equal("001", On());
    }

    [Fact]
    public void A_list_follows_the_hand_and_the_wheel_slides_on_and_stops_at_its_ends()
    {
        var root = Load("""
            <scrollList size="400 300" padding="0" gap="0">
                <button name="First" size="400 200"/> <node size="400 200"/> <node name="Last" size="400 200"/>
            </scrollList>
            """);
        var clicks = 0;
        Find(root, "First").Object.Get<Button>()!.Click += () => clicks++;
        var list = root.Get<ScrollRect>()!;
        Assert.Equal(1, list.NormalizedPosition.Y);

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
        Hand.Wheel = 0;
        Frame(60);
        Assert.Equal(0, list.NormalizedPosition.Y);
        list.Show(Find(root, "First"));
        Assert.Equal(1, list.NormalizedPosition.Y);
        Find(root, "Last").Object.Destroy();
        Find(root, "First").Object.SetActive(false);
        Frame(2);
        Assert.Equal(1, list.NormalizedPosition.Y);
    }

    [Fact]
    public void A_slider_keeps_to_its_range_and_follows_the_pointer()
    {
        var slider = Load("<bar width='208' min='10' max='20' wholeNumbers='true' value='33'/>").Get<Slider>()!;
        Assert.Equal((20f, 1f, 200f), (slider.Value, slider.NormalizedValue, slider.Fill!.Size.X));
        Click(slider.Rect);
        Assert.Equal(20, slider.Value);
        slider.Interactable = true;
        Click(slider.Rect);
        Assert.Equal((15f, 100f), (slider.Value, slider.Fill.Size.X));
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

        Type("x");
        Click(field.Rect);
        Type("<b>é");
        Assert.Equal(("<b>é", 4), (field.Text, field.Label.CharacterCount));
        Strike(Key.Left);
        Strike(Key.Backspace);
        Type("🐈12345");
        Assert.Equal("<b🐈12é", field.Text);
        Strike(Key.Enter);
        Type("y");
        Assert.Equal(("<b🐈12é", field.Text), (submitted, submitted));
    }
}
