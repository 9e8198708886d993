using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Buildings.Indicators;

/// <summary>Starts the particles beside it when their indicator is shown.</summary>
public sealed class ParticleExecutor : Component
{
    /// <summary>True stops the particles while the world's canvas is disabled and nobody can see them.</summary>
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
