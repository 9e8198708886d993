using Moxa.Engine;

namespace Game.Gameboard;

/// <summary>A coin that stands on its edge over a cat and spins.</summary>
public sealed class CatCoin : Component
{
    private const float DegreesAFrame = 2;

    private float _angle;

    protected override void OnFrame(float seconds)
    {
        Transform.LocalEuler = new(90, _angle, 0);
        _angle = (_angle + DegreesAFrame) % 360;
    }
}
