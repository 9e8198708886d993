/*
 * Tests how scene objects become actors that a scenario finds by a path of names. HireActor asks
 * for a path, the manager looks for the objects on each frame, and the context's storage then
 * holds them under their names. The constructor builds a shop with a card in a list and a button
 * on the card. Context and names are static, so each test ends with Shutdown.
 */
using Game.App.Scenarios.Actors;
using Moxa.Engine;
using Moxa.Engine.Loading;
using Shared.Platform.Scenarios;

namespace ClientTests;

public sealed class ScenarioActorTests : IDisposable, IScenarioTrace
{
    private readonly World _world = new();
    private readonly ActorManager _manager;
    private readonly SceneObject _shop, _card, _buy;

    public ScenarioActorTests()
    {
        _manager = new(_world);
        _manager.Initialize();
        _world.On(Stage.Frame, _manager.FrameUpdate);
        ScenarioActor.Context = new ScenarioContextRoot(this, _world.Clock);
        _shop = _world.Create("Shop");
        // The list between shop and card never becomes an actor, so it is left out of the path:
        // Shop/Barn, not Shop/List/Barn.
        _card = _world.Create("Barn", _world.Create("List", _shop));
        _buy = _world.Create("Buy", _card);
        Actor.Offer(_card);
        Actor.Offer(_buy);
    }

    [Fact]
    public void A_hired_object_is_published_by_its_second_frame_under_the_names_of_the_actors_above_it()
    {
        ScenarioActor.HireActor("Shop/Barn/Buy");
        Step(1);
        Assert.Null(Slot("Shop/Barn/Buy"));
        Step(1);
        Assert.Equal([_shop, _card, _buy], [Slot("Shop"), Slot("Shop/Barn"), Slot("Shop/Barn/Buy")]);
        Assert.Null(_card.Parent!.Get<ScenarioActor>());

        _shop.SetActive(false);
        // Hiding the shop removes the button's name at once, without a frame. Coming back takes
        // two frames again.
        Assert.Null(Slot("Shop/Barn/Buy"));
        _shop.SetActive(true);
        Step(2);
        Assert.Same(_buy, Slot("Shop/Barn/Buy"));
    }

    [Fact]
    public void An_object_that_was_there_before_the_script_is_found()
    {
        Step(3);
        // Barn is not hired here, so the button's path goes straight from the shop to Buy.
        ScenarioActor.HireActor("Shop/Buy");
        Step(3);
        Assert.Same(_buy, Slot("Shop/Buy"));
    }

    [Fact]
    public void A_cell_that_shows_something_else_takes_its_button_along_to_the_new_name()
    {
        ScenarioActor.HireActor("Shop/Barn/Buy");
        ScenarioActor.HireActor("Shop/Mill/Buy");
        Step(2);
        // The button itself is unchanged, but its path contains the card's name, so the old entry
        // has to go at once.
        _card.Name = "Mill";
        Assert.Null(Slot("Shop/Barn/Buy"));
        Step(2);
        Assert.Same(_buy, Slot("Shop/Mill/Buy"));
    }

    [Fact]
    public void Names_and_context_end_with_the_run()
    {
        ScenarioActor.HireActor("Shop");
        _manager.Shutdown();
        Assert.Empty(ScenarioActor.ActorNames);
        Assert.Null(ScenarioActor.Context);
    }

    public void Dispose()
    {
        // Runs a second time after the test that shuts down by itself, so Shutdown has to bear
        // being repeated.
        _manager.Shutdown();
        _world.Dispose();
    }

    bool IScenarioTrace.IsMarked(string mark) => false;
    int IScenarioTrace.Mark(string mark) => 0;

    private static object? Slot(string name) => ScenarioActor.Context!.Storage.GetValue(name);
    /// <summary>
    /// The world takes seconds and draws 60 frames in each, so 3 frames are 0.05 seconds.
    /// </summary>
    private void Step(int frames) => _world.Run(frames / 60.0);
}
