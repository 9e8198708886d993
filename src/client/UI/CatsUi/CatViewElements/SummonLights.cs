/*
 * Lights a summon in steps that CatViewPopup calls in order. Reset clears the stage, Dim makes it
 * dark at once, Present shows the flash, the rays and the banner, and Raise fades them away and
 * ends in Reset. Present and Raise keep their animation in _change, so that the next step can end
 * it. The summon routine decides when each step comes.
 */
using System.Numerics;
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>Turns the room into a stage for a summon: dark but for a spotlight, then rays and the new cat's name.</summary>
public sealed class SummonLights : UiComponent
{
    private const float FadeTime = 0.5f, FlashTime = 0.45f, NameDelay = 0.35f, NameTime = 0.4f;

    [SceneField] private CanvasGroup _night = null!;
    [SceneField] private Image _rays = null!;
    [SceneField] private Image _flash = null!;
    [SceneField] private CanvasGroup _banner = null!;
    [SceneField] private LText _nameLabel = null!;
    [SceneField] private LText _rarityLabel = null!;
    [SceneField] private Image _rarityChip = null!;

    private Tween? _change;

    public void Reset()
    {
        _change?.Kill();
        _night.Alpha = _banner.Alpha = 0;
        _rays.Object.SetActive(false);
        _banner.Object.SetActive(false);
        _flash.Object.SetActive(false);
    }

    public void Dim() => _night.Alpha = 1;

    public void Present(CatStatus.Content cat)
    {
        _nameLabel.ChangeTextId(cat.Model!.TitleID);
        _rarityLabel.ChangeTextId(cat.Model.Rarity.TitleID);
        _rarityChip.Color = cat.UiRaritySettings.Color;
        _rays.Object.SetActive(true);
        _banner.Object.SetActive(true);
        _flash.Object.SetActive(true);
        var tweens = World.Tweens;
        // The name starts 0.35 seconds after the flash does and is done at 0.75, while the flash
        // is over at 0.45.
        var name = tweens.Sequence().Wait(NameDelay).Append(tweens.Run(ShowName, NameTime).Ease(Ease.OutBack));
        _change = tweens.Sequence().Append(tweens.Run(Burst, FlashTime)).Join(name).On(this);

        void Burst(float part)
        {
            _flash.Color = _flash.Color.WithAlpha(1 - part);
            _flash.Rect.LocalScale = new(1 + part);
            _rays.Color = _rays.Color.WithAlpha(0.8f);
            _rays.Rect.LocalScale = new(part);
        }

        // Ease.OutBack overshoots, so part rises above 1 for a moment. The scale follows it, but
        // the alpha is capped.
        void ShowName(float part) => (_banner.Alpha, _banner.Rect.LocalScale) = (Math.Min(1, part), new Vector3(part));
    }

    /// <summary>Fades back to the normal light of the room.</summary>
    public void Raise()
    {
        // Jump to the end of Present first, so that the fade starts from a full banner and from
        // rays at 0.8.
        _change?.Kill(complete: true);
        _change = World.Tweens.Run(Fade, FadeTime).On(this).OnComplete(Reset);

        void Fade(float part)
        {
            _night.Alpha = _banner.Alpha = 1 - part;
            _rays.Color = _rays.Color.WithAlpha(0.8f * (1 - part));
        }
    }
}
