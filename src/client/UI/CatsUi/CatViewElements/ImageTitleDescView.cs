/*
 * Shows one entry of a cat's card: for LeftPanelView the race or the class, for RightPanelView the
 * skill.
 */
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>A picture with a title, and a few words below that.</summary>
public sealed class ImageTitleDescView : UiComponent
{
    [SceneField] private Image _image = null!;
    [SceneField] private LText _titleLabel = null!;
    [SceneField] private LText _descriptionLabel = null!;

    public void Setup(Sprite? sprite, TextId titleId, TextId descriptionId)
    {
        _image.Show(sprite);
        _titleLabel.ChangeTextId(titleId);
        // Without an id the label is hidden, since it would otherwise keep the words of the cat
        // shown before.
        _descriptionLabel.Object.SetActive(descriptionId.HasValue);
        if (descriptionId.HasValue) _descriptionLabel.ChangeTextId(descriptionId);
    }
}
