using System.Numerics;
using Game.Assets;
using Game.GameCamera;
using Game.Managers;

namespace Game.Gameboard.Minigames;

internal static class FindEffect
{
    /// <summary>The part of the way to the camera at which nothing stands before the effect.</summary>
    private const float TowardsCamera = 0.2f;

    public static void PlayInFrontOf(this Template? effect, Vector3 found)
    {
        if (effect is null) return;
        var place = Vector3.Lerp(found, CameraManager.MainCamera!.Transform.Position, TowardsCamera);
        GameManager.Instance.PoolManager.Get(effect.Object).Transform.Position = place;
    }
}
