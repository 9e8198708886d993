/*
 * Checks what happens over time: routines, delays and tweens. Tests start something, advance the
 * world with Frame and compare the journal, in which Write puts the frame's number before each
 * entry. Read hands out the entries so far and empties the journal, so a second Read shows only
 * what came after the first. The expected numbers rest on frames of 0.02 seconds: a wait of 0.1
 * seconds takes five.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;

namespace EngineTests;

public sealed class TimeTests : WorldTest
{
    private void Write(string what) => Journal.Add($"{World.Clock.Frame}:{what}");

    private IEnumerator<Wait> Yawn()
    {
        Write("open");
        yield return Wait.Frame;
        Write("wide");
        yield return Wait.Seconds(0.1f);
        Write("shut");
    }

    private IEnumerator<Wait> GoToBed()
    {
        // Waits for the inner routine and goes on in the frame in which that ends, so "shut" and
        // "lie" both carry a 6.
        yield return Wait.For(World.Routines.Run(Yawn()));
        Write("lie");
        yield return Wait.Until(() => World.Clock.Frame >= 9);
        // Puts the last step behind the drawing of the same frame, which the journal shows as
        // "9:drawn 9:sleep".
        yield return Wait.FrameEnd;
        Write("sleep");
    }

    [Fact]
    public void A_routine_takes_its_first_step_at_once_and_the_others_when_they_are_due()
    {
        var routine = World.Routines.Run(GoToBed());
        Assert.Equal("0:open", Read());
        World.On(Stage.Draw, () => { if (World.Clock.Frame == 9) Write("drawn"); });
        Frame(9);
        Assert.Equal("1:wide 6:shut 6:lie 9:drawn 9:sleep", Read());
        Assert.True(routine.IsDone);
    }

    private sealed class Walker : Witness
    {
        public Routine Start() => Run(Steps());

        private IEnumerator<Wait> Steps()
        {
            for (; ; )
            {
                Write("step");
                yield return Wait.Frame;
            }
        }
    }

    [Fact]
    public void A_routine_stops_for_good_when_its_owner_is_switched_off()
    {
        var cat = World.Create("cat");
        var walker = cat.Add<Walker>();
        var routine = walker.Start();
        cat.SetActive(false);
        cat.SetActive(true);
        Frame();
        Assert.True(routine.IsDone);
        // The first step is written by Start itself, so the journal's known beginning is cut off
        // before looking for later steps.
        Assert.DoesNotContain("step", Read()["cat.created cat.enabled cat.step".Length..], StringComparison.Ordinal);

        var other = walker.Start();
        Assert.False(other.IsDone);
        other.Stop();
        // Throws away the first step of the second routine, so that a "step" found below could
        // only come from after Stop.
        Read();
        Frame();
        Assert.DoesNotContain("step", Read(), StringComparison.Ordinal);
    }

    [Fact]
    public void Delays_go_by_the_frames_and_continue_on_the_main_thread()
    {
        async Task Nap()
        {
            // The clock serves as the time provider, so the delay counts frames and not real time:
            // 100 ms are over in frame 5.
            await Task.Delay(TimeSpan.FromMilliseconds(100), World.Clock);
            Write("awake");
        }
        var nap = Nap();
        Frame(4);
        Assert.Equal("", Read());
        Frame(2);
        Assert.StartsWith("5:awake", Read(), StringComparison.Ordinal);
        Assert.True(nap.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_tween_ends_exactly_and_calls_only_its_last_listener()
    {
        var place = Vector3.Zero;
        // OnComplete replaces the listener set before, so "first" must not appear.
        var tween = World.Tweens.To(() => place, p => place = p, new Vector3(1, 2, 3), 0.1f)
            .OnComplete(() => Write("first")).OnComplete(() => Write("done"));
        Frame(4);
        // Four of five frames would give 0.8 in a linear movement; the easing is already beyond
        // 0.9.
        Assert.InRange(place.X, 0.9f, 0.99f);      // easing slows the movement down at the end
        Frame();
        Assert.Equal(new Vector3(1, 2, 3), place);
        Assert.Equal("5:done", Read());
        Assert.False(tween.IsRunning);
    }

    [Theory, InlineData(false, 0.5f, ""), InlineData(true, 1, "2:done")]
    public void A_killed_tween_stays_where_it_is_or_jumps_to_its_end(bool complete, float expected, string journal)
    {
        float value = 0;
        var tween = World.Tweens.To(() => value, v => value = v, 1, 0.08f).Ease(Ease.Linear).OnComplete(() => Write("done"));
        // Half of the four frames that 0.08 seconds take, so the linear value is 0.5 when the
        // tween is killed. The frames after it show that nothing moves on.
        Frame(2);
        tween.Kill(complete);
        Frame(5);
        Assert.Equal(expected, value, 0.001f);
        Assert.Equal(journal, Read());
    }

    [Fact]
    public void A_tween_ends_quietly_with_its_target()
    {
        var cat = World.Create("cat");
        World.Tweens.Run(_ => Write("moved"), 1).On(cat).OnComplete(() => Write("done"));
        Frame();
        cat.DestroyNow();
        // The tween would have ended after 50 frames, so "done" would show if it had outlived the
        // cat.
        Frame(60);
        Assert.Equal("1:moved", Read());
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_turn_and_again_from_the_start()
    {
        float x = 0, y = 0;
        // Join runs beside the part before it, so the call comes after the longer of the two, in
        // frame 2. With the wait and the last part one round takes 5 frames. Repeat(1) adds one
        // more, which shifts the entries to 7 and 10, and OnComplete comes only after that.
        var sequence = World.Tweens.Sequence()
            .Append(World.Tweens.To(() => x, v => x = v, 1, 0.04f))
            .Join(World.Tweens.To(() => y, v => y = v, 1, 0.02f))
            .Call(() => Write($"there:{x}:{y}"))
            .Wait(0.02f)
            .Append(World.Tweens.To(() => x, v => x = v, 5, 0.04f).OnComplete(() => Write($"end:{x}")));
        sequence.Repeat(1).OnComplete(() => Write("done"));
        Frame(20);
        Assert.Equal("2:there:1:1 5:end:5 7:there:1:1 10:end:5 10:done", Read());
    }
}
