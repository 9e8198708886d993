using Moxa.Engine;
using Moxa.Engine.Animation;

namespace Game.Gameboard.Cats;

/// <summary>
/// Stands in for one of a cat's paws, because the animated bones exist only on the graphics card. It follows the rhythm of the clips, so
/// that prints are left where the drawn paw stands.
/// </summary>
public sealed class PawBone : Component
{
    /// <summary>How far a lifted paw is tilted, in degrees.</summary>
    private const float Lift = 40;

    private Animator _animator = null!;

    /// <summary>At which point of the walking and the running cycle the paw is highest, from 0 to 1.</summary>
    [SceneField] public float Walks { get; set; }
    [SceneField] public float Runs { get; set; }

    protected override void OnCreated() => _animator = Object.InParents<Animator>()!;

    protected override void OnFrame(float seconds)
    {
        var highest = _animator.State switch
        {
            "Walk" => Walks,
            "Run" or "Rush" => Runs,
            _ => float.NaN,
        };
        var lift = float.IsNaN(highest) ? 0 : MathF.Max(MathF.Cos((_animator.StateProgress - highest) * MathF.Tau), 0);
        Transform.LocalEuler = new(lift * Lift, 0, 0);
    }
}
