using Game.Utility;
using Moxa.Engine.Animation;
using Moxa.Engine.Drawing;

namespace Game.GameCamera;

/// <summary>Keeps the camera at the same height above the land, even over hills.</summary>
public sealed class CameraYOffset
{
    private const float CheckOffsetPeriod = 0.5f;
    private const float SecondsPerUnit = 0.25f;

    private float _checkOffsetTime;
    private Tween? _tweener;

    /// <summary>The height of the land that the camera looks at.</summary>
    public float BaseOffset { get; set; }

    public void Initialize() => BaseOffset = CameraManager.CameraTargetToGroundMesh().Y;

    /// <param name="force">Whether to measure the land now, even if the next periodic check isn't due yet.</param>
    public void Update(bool force)
    {
        if (CameraManager.MainCamera is not { } camera) return;
        _checkOffsetTime -= camera.World.Clock.Delta;
        if (_checkOffsetTime > 0 && !force) return;
        _checkOffsetTime = CheckOffsetPeriod;

        var ground = CameraManager.CameraTargetToGroundMesh().Y;
        var climb = ground - BaseOffset;
        if (MathF.Abs(climb) < 0.005f) return;
        BaseOffset = ground;
        Climb(camera, climb);
    }

    /// <summary>Ends a climb at once: the camera jumps to its final height.</summary>
    public void Stop()
    {
        _tweener?.Kill(complete: true);
        _tweener = null;
    }

    private void Climb(Camera camera, float climb)
    {
        // Finish the last climb first: if the next one started half way, the camera would end at the wrong height.
        Stop();
        var place = camera.Transform;
        var target = place.Position.Y + climb;
        _tweener = camera.World.Tweens
            .To(() => place.Position.Y, place.SetY, target, MathF.Abs(climb) * SecondsPerUnit)
            .On(camera).OnComplete(Stop);
    }
}
