/*
 * Scales a cat between its game scene size and its teleport size over the time that a config
 * provider gives. The provider must be set before each run, because finishing or dropping the
 * action clears it; without one, the action logs an error and stops. Forward is read at the start
 * for the direction and again at the end to decide whether the cat is hidden.
 */
using System.Numerics;
using Game.Managers;
using Game.Sound;

namespace Game.Gameboard.Ai;

public interface ITeleportConfigProvider
{
    /// <summary>Seconds.</summary>
    float Duration { get; }

    /// <summary>Whether the cat goes into the portal, and not out of it.</summary>
    bool Forward { get; }
}

/// <summary>Shrinks into a portal, or grows out of it.</summary>
public sealed class AiTeleport : AiAction
{
    private Vector3 _startValue, _finishValue;
    private float _timer;
    private ITeleportConfigProvider? _teleportConfigProvider;

    public void SetTeleportConfigProvides(ITeleportConfigProvider teleportConfigProvider) =>
        _teleportConfigProvider = teleportConfigProvider;

    protected override void Initialize()
    {
        if (_teleportConfigProvider is null)
        {
            AiLogger.Error(new InvalidOperationException($"For action ({GetType().FullName}) is necessary teleport config provider."));
            Stopping = true;
            return;
        }
        SoundManager.Instance?.PlayClipGroup(SoundGeneralHolder.Instance?.CatEnterToPortal, Core.Cat.Transform);
        _timer = 0;
        (_startValue, _finishValue) = (GameManager.GameSettings.CatScaleForGameScene, GameManager.GameSettings.CatScaleForTeleport);
        // Going in keeps this order; coming out swaps the two scales and shows the object, which
        // going in had hidden.
        if (_teleportConfigProvider.Forward) return;
        (_startValue, _finishValue) = (_finishValue, _startValue);
        Core.Cat.Object.SetActive(true);
    }

    protected override bool HandleUpdate(float dt)
    {
        if (_teleportConfigProvider is null) return true;
        _timer += dt;
        var duration = _teleportConfigProvider.Duration;
        // The cap at 1 keeps a late frame from overshooting: 0.5 of 0.4 seconds gives 1.25, which
        // becomes 1.
        Core.Cat.Transform.LocalScale = Vector3.Lerp(_startValue, _finishValue, MathF.Min(_timer / duration, 1));
        return _timer >= duration && (Stopping = true);
    }

    protected override void HandleFinish()
    {
        if (_teleportConfigProvider is { Forward: true }) Core.Cat.Object.SetActive(false);
        HandleDrop();
    }

    protected override void HandleDrop() => _teleportConfigProvider = null;
}
