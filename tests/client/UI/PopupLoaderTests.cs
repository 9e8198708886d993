/*
 * Runs PopupLoader against a world whose scene source is the test itself, so each case decides
 * what the loaded scene contains or whether loading fails. Load stores the case's fill action,
 * starts the loader, steps the world and turns the outcome into one string: the error message, or
 * the name of the popup's new parent.
 */
using Game.UI;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace ClientTests;

public sealed class PopupLoaderTests : IDisposable, ISceneSource
{
    private readonly World _world = new();
    private Action _fill = () => { };

    public PopupLoaderTests() => _world.Scenes.Source = this;

    void ISceneSource.Fill(Scene scene, World world) => _fill();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void A_file_without_the_popup_says_what_is_wrong_and_leaves_no_scene()
    {
        SceneObject Root(string name) => _world.Create<RectTransform>(name);
        string Load(Action fill)
        {
            _fill = fill;
            var load = new PopupLoader(_world).LoadPopupAsync(typeof(Lamp), Root("Layer"));
            _world.Step(0.02f);
            _world.Step(0.02f);
            // The load has to be over after the two steps, since Result would block on an
            // unfinished task. A failure is wrapped in an AggregateException, hence the inner
            // message.
            return load.Exception?.InnerException?.Message ?? load.Result.Object.Parent!.Name;
        }

        // The cases get one step further each time: loading, a root object, the UIRoot, a child, a
        // Popup component, the right type. The last yields "Layer", which shows that the popup was
        // moved from UIRoot to the requested parent.
        Assert.Equal(
            [
                "Failed to load Popup scene Lamp",
                "Root objects count is 0 in Popup scene Lamp",
                "Can't find root object in Popup scene Lamp",
                "Invalid popup setup with name Lamp. It must have component inherited from Popup!",
                "Invalid popup setup with name Lamp. It must have component inherited from Popup!",
                "Popup type doesn't match. Expected Lamp but get Lantern",
                "Layer",
            ],
            [
                Load(() => throw new IOException("The disk is gone.")),
                Load(() => { }),
                Load(() => Root("Lamp")),
                Load(() => Root(nameof(UIRoot))),
                Load(() => _world.Create<RectTransform>("Lamp", Root(nameof(UIRoot)))),
                Load(() => _world.Create<RectTransform>("Lamp", Root(nameof(UIRoot))).Add<Lantern>()),
                Load(() => _world.Create<RectTransform>("Lamp", Root(nameof(UIRoot))).Add<Lamp>()),
            ]);
        // Seven loads ran in this world, six of them failing, and none may leave its scene behind.
        Assert.Single(_world.Scenes.All);
    }

    private sealed class Lamp : Popup;
    private sealed class Lantern : Popup;
}
