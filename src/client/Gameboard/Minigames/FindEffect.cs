using System.Numerics;
using Game.Assets;
using Game.GameCamera;
using Game.Managers;

namespace Game.Gameboard.Minigames;

internal static class FindEffect
{
    /// <summary>How far the effect moves towards the camera, as a fraction of the way, so that nothing stands in front of it.</summary>
    private const float TowardsCamera = 0.2f;

    public static void PlayInFrontOf(this Template? effect, Vector3 found)
    {
        if (effect is null) return;
        var place = Vector3.Lerp(found, CameraManager.MainCamera!.Transform.Position, TowardsCamera);
        GameManager.Instance.PoolManager.Get(effect.Object).Transform.Position = place;
    }
}
