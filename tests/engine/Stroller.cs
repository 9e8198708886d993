/*
 * Keeps a character wandering: a routine started in OnStarted alternates pauses and walks without
 * end, while OnFrame passes the agent's speed to the animator. Its object needs a NavAgent and an
 * Animator by the time it starts.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Navigation;

namespace EngineTests;

/// <summary>Walks from one place to another, with a short pause between.</summary>
public sealed class Stroller : Component
{
    private NavAgent _agent = null!;
    private Animator _animator = null!;
    private Random _random = null!;

    /// <summary>
    /// Goes up in the loop's increment, so a walk under way isn't counted yet.
    /// </summary>
    public int Walks { get; private set; }

    protected override void OnStarted()
    {
        (_agent, _animator, _random) = (Object.Get<NavAgent>()!, Object.Get<Animator>()!, new Random(Id));
        Run(Stroll());
    }

    protected override void OnFrame(float seconds) => _animator.Set("GroundSpeed", _agent.Velocity.Length());

    private IEnumerator<Wait> Stroll()
    {
        for (; ; Walks++)
        {
            _animator.Trigger("Idle");
            yield return Wait.Seconds(1 + _random.NextSingle() * 3);
            // Up to 10 to either side on X and Z: a random 0.75 gives (0.75 - 0.5) * 20 = 5.
            var wish = Transform.Position + new Vector3(_random.NextSingle() - 0.5f, 0, _random.NextSingle() - 0.5f) * 20;
            if (World.Navigation.Nearest(wish, 10) is not { } place) continue;
            _agent.Destination = place;
            _animator.Trigger("Move");
            while (_agent.IsPathPending || _agent.RemainingDistance > 0.15f) yield return Wait.Frame;
        }
    }
}
