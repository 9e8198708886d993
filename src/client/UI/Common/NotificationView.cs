/*
 * SetRed and SetGreen swap the badge's sprite and text but not its visibility, which callers
 * control through SetVisible.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>A badge: red for what is new, green for what is ready.</summary>
public sealed class NotificationView : UiComponent
{
    [SceneField] private Sprite? _red;
    [SceneField] private Sprite? _green;
    [SceneField] private Label _counter = null!;

    public void SetRed(string number) => Show(_red, number);
    public void SetGreen(string number) => Show(_green, number);
    public void SetGreenWarning() => SetGreen("!");
    public void SetVisible(bool visible) => Object.SetActive(visible);

    private void Show(Sprite? background, string text)
    {
        // The image must be on this same object. A null sprite disables it and leaves the text
        // alone.
        Object.Get<Image>()!.Show(background);
        _counter.Text = text;
    }
}
