/*
 * Triggers the jump animation and ends the action once the length of the jump clip, found by name
 * in the animator's graph, has been counted down by the frame times.
 */
using Moxa.Engine.Animation;

namespace Game.Gameboard.Ai;

/// <summary>Jumps for joy, once.</summary>
public sealed class AiJumpHappy : AiAction
{
    private const string JumpClip = "JumpHappy_1";

    private float _duration;

    protected override void Initialize()
    {
        foreach (var clip in Animator.Graph!.Clips)
        {
            if (clip.Name != JumpClip) continue;
            _duration = clip.Length;
            break;
        }
        Animator.Trigger(JumpHappyTrigger);
    }

    protected override bool HandleUpdate(float dt)
    {
        _duration -= dt;
        // The assignment yields true, so the last frame also sets Stopping.
        return _duration <= 0 && (Stopping = true);
    }

    protected override void HandleFinish() => Animator.ResetTrigger(JumpHappyTrigger);
}
