/*
 * Pins down when the hooks of a component run: on creation, on switching, in frames, on
 * destruction and at the end of the world. Witness components write their hooks into a journal,
 * and Read returns the entries since the last Read and empties it. A Read without an assertion
 * therefore only drops entries of the setup. Where no Frame stands between a call and the check,
 * the effect is expected at once.
 */
using Moxa.Engine;

namespace EngineTests;

public sealed class LifeTests : WorldTest
{
    [Fact]
    public void A_component_lives_through_its_hooks_in_order()
    {
        var cat = World.Create("cat");
        cat.Add<Witness>();
        Assert.Equal("cat.created cat.enabled", Read());
        Frame();
        Assert.Equal("cat.started cat.frame cat.late", Read());
        cat.SetActive(false);
        Frame();
        Assert.Equal("cat.disabled", Read());
        cat.SetActive(true);
        Frame();
        Assert.Equal("cat.enabled cat.frame cat.late", Read());
        cat.Destroy();
        // Destroy only marks the object. It runs one more whole frame and is dead after that.
        Assert.True(cat.IsAlive);
        Frame();
        Assert.Equal("cat.frame cat.late cat.disabled cat.destroyed", Read());
        Assert.False(cat.IsAlive);
    }

    [Fact]
    public void No_hook_runs_under_an_inactive_parent_and_all_are_created_before_one_is_enabled()
    {
        // Creation is put off while a parent is inactive. Switching the house on then creates door
        // and roof first, so that one can rely on the other when it is enabled.
        var house = World.Create("house");
        house.SetActive(false);
        World.Create("door", house).Add<Witness>();
        World.Create("roof", house).Add<Witness>();
        Frame();
        Assert.Equal("", Read());
        house.SetActive(true);
        Assert.Equal("door.created roof.created door.enabled roof.enabled", Read());
    }

    [Fact]
    public void No_hook_of_a_component_runs_that_was_removed_from_an_inactive_object()
    {
        var cat = World.Create("cat");
        cat.SetActive(false);
        // The object is inactive, so the component goes before its creation hook was due, and
        // switching on must not catch up on it.
        cat.Add<Witness>().Destroy();
        cat.SetActive(true);
        Frame();
        Assert.Equal("", Read());
        Assert.Null(cat.Get<Witness>());
    }

    [Fact]
    public void Moving_under_an_inactive_parent_disables_and_taking_out_enables_while_the_own_switch_stays()
    {
        var pool = World.Create("pool");
        pool.SetActive(false);
        var coin = World.Create("coin");
        coin.Add<Witness>();
        Read();
        coin.Transform.SetParent(pool.Transform);
        Assert.Equal("coin.disabled", Read());
        // ActiveSelf is the coin's own switch. It stays true under the inactive pool, which is why
        // taking the coin out enables it again.
        Assert.True(coin.ActiveSelf);
        coin.Transform.SetParent(null);
        Assert.Equal("coin.enabled", Read());
    }

    [Fact]
    public void Frames_run_in_order_of_creation_whatever_was_switched_off_between()
    {
        var cats = "abc".Select(c => World.Create(c.ToString())).ToArray();
        foreach (var cat in cats) cat.Add<Witness>();
        Frame();
        // If switching on put a cat at the end of the list, the order would become b, c, a.
        cats[0].SetActive(false);
        cats[0].SetActive(true);
        Read();
        Frame();
        Assert.Equal("a.frame b.frame c.frame a.late b.late c.late", Read());
    }

    private sealed class Mother : Witness
    {
        /// <summary>
        /// The base method isn't called, so the expected journals hold no mother.frame.
        /// </summary>
        protected override void OnFrame(float seconds)
        {
            if (World.Find("kitten") is null) World.Create("kitten").Add<Witness>();
        }
    }

    [Fact]
    public void What_a_frame_creates_starts_before_its_own_first_frame()
    {
        World.Create("mother").Add<Mother>();
        Frame();
        // The kitten is created and enabled within the mother's frame, but gets neither a start
        // nor a late call in it. Both come in the next frame, the start first.
        Assert.Equal("mother.created mother.enabled mother.started kitten.created kitten.enabled mother.late", Read());
        Frame();
        Assert.Equal("kitten.started kitten.frame mother.late kitten.late", Read());
    }

    [Fact]
    public void A_destroyed_child_leaves_its_parent_at_once_so_that_a_list_can_be_refilled()
    {
        var list = World.Create("list");
        for (var i = 0; i < 4; i++) World.Create("old", list);
        // The children leave the list while the loop walks through it, so Children has to bear
        // that. No frame runs before the new child is added, and still it's the only one.
        foreach (var child in list.Transform.Children) child.Object.Destroy();
        World.Create("new", list);
        Assert.Equal("new", Assert.Single(list.Transform.Children).Object.Name);
    }

    [Fact]
    public void Pause_and_quit_are_called_before_objects_are_destroyed()
    {
        World.Create("cat").Add<Witness>();
        Read();
        World.Pause(true);
        World.Pause(false);
        World.Dispose();
        Assert.Equal("cat.paused cat.resumed cat.quit cat.disabled cat.destroyed", Read());
    }

    private sealed class Bell
    {
        public event Action? Rang;
        /// <summary>
        /// The event is null when nobody listens, which counts as 0.
        /// </summary>
        public int Listeners => Rang?.GetInvocationList().Length ?? 0;
    }

    private sealed class Sleeper : Component
    {
        public required Bell Night { get; init; }
        public required Bell Morning { get; init; }

        /// <summary>
        /// Listen adds the handler now and keeps the second action for later: given in OnCreated it
        /// runs on destruction, given in OnEnabled it runs on each disabling.
        /// </summary>
        protected override void OnCreated() => Listen(() => Night.Rang += Sleep, () => Night.Rang -= Sleep);
        protected override void OnEnabled() => Listen(() => Morning.Rang += Sleep, () => Morning.Rang -= Sleep);
        private void Sleep() { }
    }

    [Fact]
    public void Listeners_that_were_added_when_enabled_are_removed_when_disabled_and_others_when_destroyed()
    {
        var (night, morning) = (new Bell(), new Bell());
        var cat = World.Create("cat");
        cat.Add(new Sleeper { Night = night, Morning = morning });
        // Several rounds are needed to see a listener that stays behind: the count for the morning
        // would grow to 2 in the second round.
        for (var i = 0; i < 3; i++)
        {
            cat.SetActive(false);
            Assert.Equal((1, 0), (night.Listeners, morning.Listeners));
            cat.SetActive(true);
            Assert.Equal((1, 1), (night.Listeners, morning.Listeners));
        }
        // DestroyNow doesn't wait for the end of a frame, so both counts can be checked right
        // after it.
        cat.DestroyNow();
        Assert.Equal((0, 0), (night.Listeners, morning.Listeners));
    }
}
