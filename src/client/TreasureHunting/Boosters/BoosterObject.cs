using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.TreasureHunting.Boosters;

/// <summary>A part of a booster that hovers over the tile where it was found, until the booster fires.</summary>
public sealed class BoosterObject : Component
{
    [SceneField] private Particles? _start;
    [SceneField] private Particles? _idle;
    [SceneField] private Particles? _stop;

    public void Activate()
    {
        if (_start is not null && _idle is not null && _stop is not null) Object.SetActive(true);
    }

    public void Deactivate()
    {
        _start?.Object.SetActive(false);
        _idle?.Object.SetActive(false);
        _stop?.Object.SetActive(true);
    }

    protected override void OnLateFrame(float seconds)
    {
        if (_stop is { IsRunning: true, IsVisible: false }) Object.Destroy();
    }
}
