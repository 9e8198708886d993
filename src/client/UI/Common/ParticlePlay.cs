/*
 * Starts and stops a list of effects together, and a check in each frame runs the waiting callback
 * once none of them is playing.
 */
using System.Diagnostics.CodeAnalysis;
using Moxa.Engine;
using Moxa.Engine.Drawing;

namespace Game.UI.Common;

/// <summary>Plays several particle effects as one, and tells when they are over.</summary>
[SuppressMessage("Naming", "CA1707", Justification = "Screen files call these methods by name.")]
public sealed class ParticlePlay : Component
{
    [SceneField] private List<Particles> _systems = [];

    private Action? _completeCallback;

    public bool IsReady => _systems.Count > 0;

    public void Particle_Play()
    {
        // Effects that are already playing go on without a restart.
        foreach (var system in _systems) if (!system.IsPlaying) system.Play();
    }

    public void Particle_Stop()
    {
        foreach (var system in _systems) system.Stop();
    }

    public void Particle_PlayWithAction(Action? completeCallback)
    {
        _completeCallback = completeCallback;
        Particle_Play();
    }

    protected override void OnFrame(float seconds)
    {
        if (_completeCallback is not { } callback || _systems.Exists(static system => system.IsPlaying)) return;
        // Cleared before the call, so that the callback can start the effects again with a new
        // callback without losing it.
        _completeCallback = null;
        callback();
    }
}
