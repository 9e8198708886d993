/*
 * Shows one community as an icon and a label. Setup must run before the first click, because it
 * stores the entry from which HandleClick takes the link.
 */
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.Settings;

/// <summary>A button that opens the web page of a community.</summary>
public sealed class LikeButtonView : UiComponent, IContentSetup<SettingsPopup.CommunityInfo>
{
    [SceneField] private Image _image = null!;
    [SceneField] private LText _label = null!;

    private SettingsPopup.CommunityInfo _info;

    public void Setup(SettingsPopup.CommunityInfo content)
    {
        _info = content;
        _image.Show(World.Canvases.Theme.Sprite(content.Icon));
        _label.ChangeTextId(content.Label);
    }

    public void HandleClick() => World.Application.OpenPage(_info.Link);
}
