/*
 * Plays a short sequence in which words grow amid a burst of stars and then vanish. Play can be
 * called again at any moment, since it stops the running sequence first. It takes 0.1 + 0.3 + 0.7
 * = 1.1 seconds in all.
 */
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>A few words that spring up among stars, and are gone a second later.</summary>
public sealed class Cheer : UiComponent
{
    private const float Delay = 0.1f, GrowTime = 0.3f, Stay = 0.7f;

    [SceneField] private RectTransform _words = null!;
    [SceneField] private Particles _stars = null!;

    private Tween? _sequence;

    public void Play()
    {
        Stop();
        _sequence = World.Tweens.Sequence()
            .Wait(Delay)
            .Call(() => _words.Object.SetActive(true))
            .Call(_stars.Play)
            .Append(World.Tweens.Run(part => _words.LocalScale = new(part), GrowTime).Ease(Ease.OutBack))
            .Wait(Stay)
            .Call(() => _words.Object.SetActive(false))
            .On(this);
    }

    protected override void OnDisabled()
    {
        // Otherwise the words could still be showing when the object is enabled again.
        Stop();
        _stars.Clear();
    }

    private void Stop()
    {
        _sequence?.Kill();
        _words.Object.SetActive(false);
    }
}
