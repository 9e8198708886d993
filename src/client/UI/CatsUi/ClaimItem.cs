/*
 * Flies one token to its book, changing its scale in two steps on the way, then reports the
 * landing and destroys the token's object.
 */
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Util;

namespace Game.UI.CatsUi;

/// <summary>One token that flies into the <see cref="TokenBook"/>.</summary>
public sealed class ClaimItem : UiComponent
{
    [SceneField] private CatItem _catItem = null!;

    public void Setup(TokenItem item, int index, Action handleComplete)
    {
        Object.Name = $"ClaimItem_{index}";
        _catItem.Setup(item.CatData, showLevel: false, useLock: false);
        var popup = item.TokenPopup;
        var time = Luck.Between(popup.FlyTimeMin, popup.FlyTimeMax) * popup.TimeScale;
        // StartScaleTime is a percentage of the flight: at 40, a flight of 0.5 seconds spends 0.2
        // on reaching MiddleScale and 0.3 on reaching FinishScale. Above 100, the second duration
        // would be negative.
        var turningTime = time * popup.StartScaleTime / 100;
        Rect.LocalScale = new(popup.StartScale);
        var sizes = World.Tweens.Sequence()
            .Append(Rect.ScaleTo(new(popup.MiddleScale), turningTime))
            .Append(Rect.ScaleTo(new(popup.FinishScale), time - turningTime).Ease(Ease.InQuad));
        var flight = Rect.JumpTo(item.FinishPoint, Luck.Between(popup.JumpPowerMin, popup.JumpPowerMax), time, popup.JumpCount);
        World.Tweens.Sequence().Append(flight).Join(sizes).On(this).OnComplete(() =>
        {
            // TokenItem counts landings through this handler, and closes its book after the last.
            handleComplete.TryInvoke();
            Object.Destroy();
        });
    }
}
