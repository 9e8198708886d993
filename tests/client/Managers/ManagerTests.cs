/*
 * Checks in which order GameManager calls its managers and how it deals with errors and with a
 * second instance of itself. Clerks write each call into a diary that they share with the test.
 * Read clears the diary, runs an action and returns what was written meanwhile, so entries from
 * earlier frames don't disturb a comparison.
 */
using Game.App;
using Game.Managers;

namespace ClientTests;

public sealed class ManagerTests : IDisposable
{
    private readonly TestTown _town = new();
    private readonly List<string> _diary = [];

    public void Dispose() => _town.Dispose();

    private sealed class Clerk(string name, List<string> diary) : ManagerBase, IDisposable
    {
        protected override void OnInitialize() => diary.Add($"{name} starts");
        protected override void OnFrameUpdate() => diary.Add(name);
        protected override void OnPause(bool hasPause) => diary.Add($"{name} {(hasPause ? "rests" : "goes on")}");
        protected override void OnRelease() => diary.Add($"{name} ends");
        public void Dispose() => diary.Add($"{name} is gone");
    }

    private string Read(Action what)
    {
        _diary.Clear();
        what();
        return string.Join(", ", _diary);
    }

    [Fact]
    public void Managers_run_in_the_order_of_their_registration_and_shut_down_in_reverse()
    {
        var game = _town.Game;
        // Subscribed before the clerks are registered, yet it runs after them: managers go before
        // FrameUpdate whatever the order of subscription.
        game.FrameUpdate += () => _diary.Add("town");
        Assert.Equal("Ann starts, Bob starts", Read(() =>
        {
            game.RegisterManager(new Clerk("Ann", _diary));
            game.RegisterManager(new Clerk("Bob", _diary));
        }));
        Assert.Equal("Ann, Bob, town", Read(() => _town.World.Step(0.02f)));
        Assert.Equal("Ann rests, Bob rests, Ann goes on, Bob goes on", Read(() =>
        {
            _town.World.Pause(true);
            _town.World.Pause(false);
        }));
        // Each manager is released and disposed before the next one's turn, so Ann is still
        // working while Bob shuts down.
        Assert.Equal("Bob ends, Bob is gone, Ann ends, Ann is gone", Read(game.Object.DestroyNow));
    }

    [Fact]
    public void Of_many_errors_one_is_handled_at_a_time()
    {
        _town.ExpectsErrors = true;
        GameException Error(string name) => new GameException(name).SetHandler(_ => _diary.Add(name));
        _town.Game.HandleError("Yarn everywhere.", new AggregateException(Error("red"), new GameException("nobody's"), Error("blue")));
        Assert.Equal(5, _town.Errors.Count);        // The message, the aggregate and each of its parts.
        // One step runs one handler at most. The error without a handler stands between the other
        // two, and in the second frame nothing is written.
        Assert.Equal("red", Read(() => _town.World.Step(0.02f)));
        Assert.Equal("", Read(() => _town.World.Step(0.02f)));
        Assert.Equal("blue", Read(() => _town.World.Step(0.02f)));
    }

    [Fact]
    public void A_second_game_manager_doesnt_replace_the_first_one()
    {
        _town.Game.RegisterManager(new Clerk("Ann", _diary));
        // An empty diary means that adding the intruder neither starts Ann again nor ends her.
        Assert.Equal("", Read(() => _town.World.Create("Intruder").Add<GameManager>()));
        Assert.Same(_town.Game, GameManager.Instance);
        // A single entry shows that Ann isn't updated twice in a frame.
        Assert.Equal("Ann", Read(() => _town.World.Step(0.02f)));
    }
}
