using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Animation;

namespace Game.UI.Common;

public static class CardFlip
{
    private const float EdgeOn = 90;

    /// <summary>
    /// Turns a card over: objectOut turns away and then objectIn appears. Each of the two takes the duration, in seconds.
    /// </summary>
    public static Sequence Flip(SceneObject objectIn, SceneObject objectOut, float duration)
    {
        Turn(objectOut, 0);
        Turn(objectIn, EdgeOn);
        ShowOnly(objectOut);
        var tweens = objectIn.World.Tweens;
        var flip = tweens.Sequence()
            .Append(tweens.Run(t => Turn(objectOut, EdgeOn * t), duration))
            .Call(() => ShowOnly(objectIn))
            .Append(tweens.Run(t => Turn(objectIn, EdgeOn * (1 - t)), duration));
        flip.On(objectIn);
        return flip;

        void ShowOnly(SceneObject side)
        {
            objectIn.SetActive(side == objectIn);
            objectOut.SetActive(side == objectOut);
        }
    }

    private static void Turn(SceneObject side, float degrees) => side.Transform.LocalEuler = Vector3.UnitY * degrees;
}
