using Game.Assets;
using Game.Localization;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea;

namespace Game.UI.Buildings;

/// <summary>One thing that an upgrade unlocks.</summary>
public sealed class UnlockItem : UiComponent, IContentSetup<UnlockData>
{
    [SceneField] private Image _icon = null!;
    [SceneField] private LText _caption = null!;

    private UnlockData _unlockModel = null!;

    private TextParams Caption => _unlockModel.IsLocal ? _unlockModel.TextParams : TextParams.Format(_unlockModel.DescriptionId);

    /// <summary>The text behind the info button: a building's description, or for anything else a text of its own.</summary>
    private TextParams Explanation => TextParams.Format(_unlockModel.Building?.DescriptionID.Key ?? _unlockModel.Name + ".more");

    public void Setup(UnlockData unlockModel)
    {
        _unlockModel = unlockModel;
        _icon.Show(unlockModel.Icon.Load());
        _caption.SetTextParams(Caption);
    }

    public void HandleInfoButtonClick() => _ = InfoPopup.TryOpen(_unlockModel.Icon, Explanation).HandleErrors();
}
