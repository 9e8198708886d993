/*
 * Shows a face over a scene object and closes itself when its time is up. The static Open picks
 * the face, opens the bubble on the target and sets the words. OnOpen then runs one sequence that
 * ends in SimpleClose.
 */
using Game.Localization;
using Game.UI.Bubbles;
using Moxa.Engine;
using Moxa.Engine.Animation;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.CatsUi;

/// <summary>A happy or a sad face over a cat, perhaps with a few words. It fades in, stays, and fades out.</summary>
[Popup(nameof(CatReaction))]
public sealed class CatReaction : GamePopup
{
    [SceneField] private float _lifeDuration = 3;
    /// <summary>
    /// Seconds for each of the two fades. With the defaults the bubble lives for 2 + 3 + 2 = 7
    /// seconds.
    /// </summary>
    [SceneField] private float _fadeDuration = 2;

    /// <summary>The happy face, then the sad one.</summary>
    [SceneField] private List<SceneObject> _reactions = [];
    [SceneField] private LText _text = null!;

    private Tween? _animation;

    public static async Task<CatReaction> Open(SceneObject target, bool happy, TextId textId = default)
    {
        var bubble = await UIManager.Layers.World.GetPopup<CatReaction>();
        for (var i = 0; i < bubble._reactions.Count; i++) bubble._reactions[i].SetActive(i == (happy ? 0 : 1));
        bubble.Object.Name = $"{target.Name}_CatReaction_{(happy ? "Happy" : "Sad")}";
        bubble.Open(target);
        // Without a text the label is hidden, so that no earlier words show.
        bubble._text.Object.SetActive(textId.HasValue);
        if (textId.HasValue) bubble._text.ChangeTextId(textId);
        return bubble;
    }

    protected override void OnOpen(bool isReopening)
    {
        var (tweens, group) = (World.Tweens, Object.Get<CanvasGroup>()!);
        group.Alpha = 0;
        // An animation still running from before would fight over the alpha and close the bubble
        // too early.
        _animation?.Kill();
        _animation = tweens.Sequence()
            .Append(tweens.Run(part => group.Alpha = part, _fadeDuration).Ease(Ease.OutCubic))
            .Wait(_lifeDuration)
            .Append(tweens.Run(part => group.Alpha = 1 - part, _fadeDuration).Ease(Ease.InCubic))
            .Call(SimpleClose)
            .On(this);
    }

    /// <summary>
    /// A bubble that is disabled early must not be closed later by its own sequence.
    /// </summary>
    protected override void OnDisabled() => _animation?.Kill();
}
