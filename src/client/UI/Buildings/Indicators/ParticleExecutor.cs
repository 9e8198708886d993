using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Buildings.Indicators;

/// <summary>Starts the particle effect on the same object whenever the object is shown.</summary>
public sealed class ParticleExecutor : Component
{
    /// <summary>Whether the particles stop while the world's canvas is disabled, because nobody can see them then.</summary>
    [SceneField] private bool _stopsWhileHidden;

    private Particles? _particleSystem;
    private Canvas _worldCanvas = null!;
    private bool _canvasEnable;

    protected override void OnCreated()
    {
        _particleSystem = Object.Get<Particles>();
        _worldCanvas = GameManager.Instance.UI[UIManager.Layers.World].Object.Get<Canvas>()!;
    }

    protected override void OnEnabled()
    {
        _canvasEnable = _worldCanvas.Enabled;
        if (_canvasEnable) _particleSystem?.Play();
    }

    protected override void OnFrame(float seconds)
    {
        if (!_stopsWhileHidden || _canvasEnable == _worldCanvas.Enabled) return;
        _canvasEnable = !_canvasEnable;
        if (_canvasEnable) _particleSystem?.Play();
        else _particleSystem?.Stop();
    }
}
