/*
 * Passes a picture and a text straight to an image and a label; the caller formats the text, and
 * the picture may be null.
 */
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;

namespace Game.UI.Common;

/// <summary>Any picture with any text.</summary>
public sealed class UiResourceWithText : UiComponent
{
    [SceneField] public Image ResourceImage { get; private set; } = null!;
    [SceneField] public Label ResourceText { get; private set; } = null!;

    public void SetSpriteAndImage(Sprite? resourceSprite, string resourceText)
    {
        ResourceImage.Show(resourceSprite);
        ResourceText.Text = resourceText;
    }
}
