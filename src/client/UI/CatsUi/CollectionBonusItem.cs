using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;

namespace Game.UI.CatsUi;

/// <summary>Shows whether the reward of a collection is locked, ready or already collected.</summary>
public sealed class CollectionBonusItem : UiPanel<Popup>
{
    [SceneField] private LText _headerLabel = null!;
    [SceneField] private Image _backgroundImage = null!;
    [SceneField] private SceneObject? _activateButton;

    /// <summary>The name of this panel's entry in <see cref="PanelsSettings"/>.</summary>
    [SceneField] private string _panelName = "CollectionBonusPanel";

    /// <param name="Activate">The panel can show its button only if this is at least 0.</param>
    public readonly record struct Content(int Activate, bool IsActive, bool IsLocked);

    public static PanelsSettings.State GetState(Content content) =>
        content.IsActive ? PanelsSettings.State.Active : content.IsLocked ? PanelsSettings.State.Lock : PanelsSettings.State.Normal;

    public void Setup(Content content)
    {
        var state = GetState(content);
        var look = GameManager.UiSettings.PanelsSettings.GetPanelSettings(_panelName, state)!;
        _headerLabel.ChangeTextId(look.HeaderTextId);
        _headerLabel.SetColor(look.HeaderColor);
        _backgroundImage.Show(look.BackgroundSprite);
        _activateButton?.SetActive(content.Activate >= 0 && state == PanelsSettings.State.Normal);
    }
}
