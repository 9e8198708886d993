/*
 * Checks how the loader turns XML into objects, with small components that stand for a game's own.
 * Attributes and ref fill fields marked SceneField, and names in click or changed are tied to
 * private methods of a component further up. Since this goes by name, renaming a field or method
 * here breaks the XML in the tests. The other tests cover the messages for mistakes and the
 * register of actors.
 */
using Moxa.Engine;
using Moxa.Engine.Loading;
using Moxa.Engine.Ui;

namespace EngineTests.Ui;

/// <summary>
/// Abstract, so a plan element must name a concrete kind in its class attribute; without one,
/// loading fails.
/// </summary>
public abstract class Plan : UiComponent;

public sealed class Basket : Plan
{
    /// <summary>
    /// Readonly and null in the source; the loader fills it in. A label with this ref is required,
    /// and a second one is an error.
    /// </summary>
    [SceneField] private readonly Label _sign = null!;
    /// <summary>
    /// As a list it takes any number of elements with its ref, where a single field takes one.
    /// </summary>
    [SceneField] private readonly List<Image> _cushions = [];
    [SceneField] private readonly SceneObject? _guest = null;
    [SceneField] private readonly float _warmth = 1;

    public string Seen => $"{_sign.Text} {_cushions.Count} {_guest?.Name} {_warmth}";
    public List<string> Calls { get; } = [];

    private void LieDown() => Calls.Add("lies down");
    /// <summary>
    /// A handler may take the button that was clicked, here to tell which one it was. Purr takes
    /// the switch's new state in the same way, so it fits 'changed' but not 'click'.
    /// </summary>
    private void Pat(Button button) => Calls.Add($"pats {button.Object.Name}");
    private async Task Purr(bool on)
    {
        // Puts the entry off, so that it is written only when the world continues the method.
        await Task.Yield();
        Calls.Add($"purrs {on}");
    }
}

/// <summary>Stands in for a popup, whose OnBackButton some widgets call.</summary>
public sealed class Screen : UiComponent
{
    private int _steps;

    private void OnBackButton() => _steps++;
}

/// <summary>Stands in for the game's component of the same name, which the HUD's buttons contain.</summary>
public sealed class HudObstacle : UiComponent;

public sealed class LoaderTests : UiTest
{
    [Fact]
    public void Elements_become_objects_whose_parts_know_each_other()
    {
        var basket = Load("""
            <plan class="Basket Column" name="Sunny" warmth="2.5">
                <label ref="_sign" text="Free"/>
                <image ref="_cushions"/> <node><image ref="_cushions"/></node>
                <template ref="_guest"><node name="Guest"/></template>
                <button name="Bell" text="Ring" click="Pat"/>
                <switch name="Lamp" changed="Purr"/>
                <node name="Mat" class="Button Image" size="50" click="LieDown" tag="soft" active="true"/>
            </plan>
            """);
        Assert.Equal("Free 2 Guest 2.5", basket.Get<Basket>()!.Seen);
        // A template is created with the rest but stays switched off, ready to be copied.
        Assert.False(Find(basket, "Guest").Object.ActiveSelf);

        // A copy has its own parts, and its controls call the copy.
        var copy = basket.Copy(Canvas);
        // Original and copy lie in the same place, so the original has to go for the clicks to
        // reach the copy.
        basket.SetActive(false);
        Frame();
        foreach (var name in (string[])["Bell", "Lamp", "Mat"]) Click(Find(copy, name));
        Frame();
        Assert.Equal(["pats Bell", "purrs True", "lies down"], copy.Get<Basket>()!.Calls);
        Assert.Empty(basket.Get<Basket>()!.Calls);
    }

    /// <summary>
    /// Each message names what is wrong and, where a known name is close enough, suggests it:
    /// 'labl' leads to 'Label', whereas 'top-middle' gets no suggestion.
    /// </summary>
    [Theory]
    [InlineData("<labl/>", "There is no component 'labl'. Did you mean 'Label'?")]
    [InlineData("<label txt='5'/>", "Label has no field 'txt'. Did you mean 'Text'?")]
    [InlineData("<label fontSize='big'/>", "fontSize=\"big\": 'big' is no number.")]
    [InlineData("<label align='centre'/>", "There is no HorizontalAlign 'centre'. Did you mean 'Center'?")]
    [InlineData("<label color='leef'/>", "There is no colour 'leef'. Did you mean 'leaf'?")]
    [InlineData("<image sprite='btn_gren'/>", "There is no sprite 'btn_gren'. Did you mean 'btn_green'?")]
    [InlineData("<label style='titel'/>", "There is no style 'titel'. Did you mean 'title'?")]
    [InlineData("<node anchor='top-middle'/>", "There is no anchor 'top-middle'.")]
    [InlineData("<use widget='DialogFrme'/>", "There is no content/ui/widgets/DialogFrme.xml.")]
    [InlineData("<dialogFrame close=''><slot name='buttns'><node/></slot></dialogFrame>", "dialogFrame has no slot 'buttns'. Did you mean 'buttons'?")]
    [InlineData("<label text='{name}'/>", "The widget has no parameter 'name'.")]
    [InlineData("<plan/>", "<plan> needs the attribute 'class' with a kind of Plan.")]
    [InlineData("<node class='Basket'/>", "The field '_sign' of Basket is bound to nothing. An element in it needs ref=\"_sign\".")]
    [InlineData("<node class='Basket'><label ref='_sing'/></node>", "No component above has a field '_sing'. Did you mean '_sign'?")]
    [InlineData("<node class='Basket'><image ref='_sign'/></node>", "Basket._sign takes a Label, not a Image.")]
    [InlineData("<node class='Basket'><label ref='_sign'/><label ref='_sign'/></node>", "Basket._sign is bound twice.")]
    [InlineData("<node class='Basket'><label ref='_sign'/><button click='LieDwn'/></node>", "No component above has a method 'LieDwn'. Did you mean 'LieDown'?")]
    [InlineData("<node class='Basket'><label ref='_sign'/><button click='Purr'/></node>", "Basket.Purr can't handle 'click'")]
    public void A_mistake_is_reported_with_its_line_and_the_right_name(string xml, string message)
    {
        var error = Assert.Throws<SceneFileException>(() => Loader.Create(File($"<widget>\n{xml}</widget>"), Canvas));
        Assert.StartsWith("test.xml(2): ", error.GetBaseException().Message);       // The client's log prints only the innermost exception.
        Assert.Contains(message, error.Message);
        // A failed load must leave nothing half built on the canvas.
        Assert.Empty(Canvas.Transform.Children);
    }

    [Fact]
    public void Actors_are_known_from_their_start_to_their_end_by_their_present_name()
    {
        var heard = new List<string>();
        World.Actors.Entered += o => heard.Add($"+{o.Name}");
        World.Actors.Left += o => heard.Add($"-{o.Name}");
        var actor = Load("<node name='UpgradeButton' actor='true'/>");
        // A new name counts as leaving under the old one and entering under the new, so listeners
        // that go by name stay right.
        actor.Name = "SellButton";
        actor.DestroyNow();
        Assert.Equal(["+UpgradeButton", "-SellButton", "+SellButton", "-SellButton"], heard);
    }
}
