/*
 * Paint draws one square per particle, reading the particle list that OnCreated found on the same
 * object.
 */
using System.Numerics;
using Moxa.Engine.Drawing;

namespace Moxa.Engine.Ui;

/// <summary>Shows the particles of the same object on its canvas, each as a sprite. Their lengths are canvas units.</summary>
public sealed class UiParticles : Graphic
{
    private Particles _particles = null!;

    public UiParticles() => TakesHits = false;

    [SceneField]
    public Sprite? Sprite { get; set; }

    /// <summary>
    /// Paint relies on this field, so a missing Particles component fails here, at creation.
    /// </summary>
    protected override void OnCreated() =>
        _particles = Object.Get<Particles>() ?? throw new InvalidOperationException($"{Object.Name} has no particles to show.");

    protected internal override void Paint(Painter painter)
    {
        painter.Use(Sprite?.Texture);
        // Without a sprite both corners are zero and the texture is null, which gives squares of
        // plain colour.
        var (from, to) = Sprite is null ? default : (Sprite.TexturePoint(Vector2.Zero), Sprite.TexturePoint(Sprite.Size));
        for (var i = 0; i < _particles.Count; i++)
        {
            var (place, size, color) = _particles[i];
            // The place is converted to local space and loses its depth, but the size is used as
            // it is: size 4 at (10, 5) covers (8, 3) to (12, 7).
            var center = Transform.ToLocal(place);
            var half = new Vector2(size / 2);
            var middle = new Vector2(center.X, center.Y);
            painter.Quad(new(middle - half, middle + half), from, to, painter.Pack(color * Color));
        }
    }
}
