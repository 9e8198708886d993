/*
 * Steps a crowded world and demands that its frames allocate nothing on the managed heap. The
 * world holds 1000 swaying things with a part each, a camera, a walking agent, a routine and a
 * repeating tween. Play drives the same input twice, first to warm up and then between two
 * readings of the thread's allocation counter.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Input;
using Moxa.Engine.Navigation;
using Moxa.Engine.Space;

namespace EngineTests;

public sealed class WeightTests : WorldTest
{
    private sealed class Swaying : Component
    {
        protected override void OnFrame(float seconds) => Transform.LocalEuler = new Vector3(0, (float)World.Clock.Time * 10, 0);
        /// <summary>
        /// The position is read after the turn, so that working it out belongs to the measured
        /// frame.
        /// </summary>
        protected override void OnLateFrame(float seconds) => _ = Transform.Position;
    }

    private static IEnumerator<Wait> Breathe()
    {
        for (; ; ) yield return Wait.Seconds(0.1f);
    }

    [Fact]
    public void A_busy_frame_leaves_no_garbage()
    {
        World.Create("land").Add(new NavGround { Size = new Vector2(60) });
        var hand = new ScriptedInput();
        World.Input.Source = hand;
        var eye = World.Create("eye");
        eye.Add<Moxa.Engine.Drawing.Camera>();
        eye.Add<PointerCamera>();
        for (var i = 0; i < 1000; i++)
        {
            var o = World.Create("thing");
            o.Add<Swaying>();
            World.Create("part", o).Transform.LocalPosition = Vector3.UnitX;
            if (i % 20 == 0) o.Add<BoxCollider>();
        }
        var cat = World.Create("cat").Add(new NavAgent());
        World.Routines.Run(Breathe());
        var x = 0f;
        World.Tweens.To(() => x, v => x = v, 1, 0.3f).Repeat();

        void Play(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                hand.Pointer = new Vector2(i % 900, 500);
                if (i % 10 == 0) hand.Press();
                if (i % 10 == 5) hand.Release();
                if (i % 100 == 0) cat.Destination = new Vector3(i % 30 - 15, 0, 10);
                cat.Object.SetActive(i % 50 != 0);
                Frame();
            }
        }
        // First calls and growing buffers may allocate, so they must happen before the first
        // reading. These 200 frames already set two destinations and switch the agent off and on
        // four times.
        Play(200);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Play(600);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
