using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;

namespace Game.UI.Main;

/// <summary>A bubble with a cat and what its profession has brought. It rises, fades and destroys itself.</summary>
public sealed class BonusItemView : UiComponent
{
    private const float PopTime = 0.25f, RiseTime = 2.6f, FadeTime = 0.5f, Height = 380;

    /// <summary>Seconds after which the next bubble may come, because this one has risen out of its way.</summary>
    private const float NextAfter = 0.7f;

    [SceneField] private Image? _catImage = null;
    [SceneField] private ResourceView? _resourceView = null;

    public sealed record Content(Cat Cat, ResourceView.Content EmitContent);

    private BonusView? BonusView => field ??= Object.InParents<BonusView>();

    public void Activate(Content content)
    {
        if (BonusView is null) return;
        Object.SetActive(true);
        _catImage?.Show(content.Cat.Data.Icon);
        _resourceView?.Setup(content.EmitContent);
        Rise();
    }

    public void AllowEmitBonus() => BonusView?.AllowEmitBonus();
    public void Hide() => Object.Destroy();

    private void Rise()
    {
        var (tweens, group) = (World.Tweens, Object.Get<CanvasGroup>()!);
        Rect.LocalScale = default;
        tweens.Run(t => Rect.Shift = new(0, Height * t), RiseTime).Ease(Ease.Linear).On(this);
        tweens.Sequence()
            .Append(tweens.Run(t => Rect.LocalScale = new(t), PopTime).Ease(Ease.OutBack))
            .Wait(NextAfter - PopTime)
            .Call(AllowEmitBonus)
            .Wait(RiseTime - NextAfter - FadeTime)
            .Append(tweens.Run(t => group.Alpha = 1 - t, FadeTime))
            .Call(Hide)
            .On(this);
    }
}
