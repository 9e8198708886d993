using Game.Localization;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.Bubbles;

/// <summary>A short notice that sinks from the middle of the screen and fades.</summary>
[Popup(nameof(FlyingTextPopup))]
public sealed class FlyingTextPopup : Popup
{
    [SceneField] private LText _text = null!;
    [SceneField] private float _duration = 2;
    [SceneField] private float _fadeOutDuration = 1;
    [SceneField] private float _targetOffsetY = 200;

    private float _height;

    /// <param name="height">How far above the middle of the screen the text starts.</param>
    /// <param name="isRefusal">Whether the text says why something can't be done. Only then the popup plays its sound.</param>
    public static void OpenPopup(TextParams textParams, float height = 0, bool isRefusal = true) =>
        DoOpenPopup(textParams, height, isRefusal).HandleErrors();

    public static async Task DoOpenPopup(TextParams textParams, float height = 0, bool isRefusal = true)
    {
        var popup = await UIManager.Layers.Overlay.GetPopup<FlyingTextPopup>();
        popup.BlockOpenSound = !isRefusal;
        popup.Open(textParams, height);
    }

    public void Open(TextParams textParams, float height = 0)
    {
        _height = height;
        Rect.AnchoredPosition = new(0, height);
        if (!textParams.IsEmpty) _text.SetTextParams(textParams);
        Open();
    }

    public override void DebugOpen() => Open(TextParams.Format("Hello :-) It`s me!"));

    /// <summary>The back button does nothing, because the text disappears by itself.</summary>
    public override void OnBackButton() { }

    protected override void OnOpen(bool isReopening)
    {
        var (tweens, group) = (World.Tweens, Object.Get<CanvasGroup>()!);
        tweens.Sequence()
            .Append(tweens.Run(t => Rect.AnchoredPosition = new(0, _height - _targetOffsetY * t), _duration))
            .Append(tweens.Run(t => group.Alpha = 1 - t, _fadeOutDuration))
            .Call(SimpleClose)
            .On(this);
    }
}
