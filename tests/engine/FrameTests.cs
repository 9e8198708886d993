/*
 * Runs a single frame in which one cat leaves an entry at many stages, and compares the whole
 * journal with the expected order.
 */
using Moxa.Engine;
using Moxa.Engine.Input;

namespace EngineTests;

public sealed class FrameTests : WorldTest
{
    private sealed class Cat : Witness, IPointerSurface, IPointerDown
    {
        public int PointerOrder => 0;
        public PointerHit HitTest(System.Numerics.Vector2 point) => new(Object);
        public void PointerDown(PointerEvent e) => Write("pressed");

        protected override void OnStarted()
        {
            base.OnStarted();
            Run(Purr());
            World.Tweens.Run(_ => Write("tween"), 0.1f);
            // The object lives on to the end of the frame, so its frame, tween and late entries
            // still come, and the routine gets past its wait before the cat is disabled.
            Object.Destroy();
        }

        private IEnumerator<Wait> Purr()
        {
            Write("routine");
            yield return Wait.FrameEnd;
            Write("end");
        }
    }

    [Fact]
    public void Everything_in_a_frame_has_its_place()
    {
        var hand = new ScriptedInput();
        World.Input.Source = hand;
        hand.Press();
        World.On(Stage.Draw, () => Journal.Add("drawn"));
        // Posted before the cat exists, but run only in the frame: after the cat's creation and
        // before the press.
        World.Queue.Post(() => Journal.Add("posted"));
        World.Create("cat").Add<Cat>();
        Frame();
        Assert.Equal(
            "cat.created cat.enabled posted cat.pressed cat.started cat.routine cat.frame cat.tween cat.late drawn cat.end cat.disabled cat.destroyed",
            Read());
    }
}
