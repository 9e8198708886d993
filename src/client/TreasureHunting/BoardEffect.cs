using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;

namespace Game.TreasureHunting;

/// <summary>Particles on the board that are destroyed when the last of them has faded.</summary>
public sealed class BoardEffect : Component
{
    private const float ShrinkDuration = 0.25f;

    private List<Particles> _particles = [];

    /// <summary>An object without motion among the particles, such as the icon of a mark.</summary>
    [SceneField] private SceneObject? _body;

    /// <summary>Whether the effect goes on until it is stopped.</summary>
    public bool Loops => _particles.Exists(particles => particles.Loops);

    /// <summary>Ends an effect that loops.</summary>
    public void Stop()
    {
        if (!IsAlive) return;
        foreach (var particles in _particles) particles.Stop();
        _body?.Transform.ScaleTo(new(0.01f), ShrinkDuration).Ease(Ease.InBack);
    }

    protected override void OnCreated() => _particles = Object.AllInChildren<Particles>();

    protected override void OnLateFrame(float seconds)
    {
        if (!_particles.Exists(static particles => particles.IsVisible)) Object.Destroy();
    }
}
