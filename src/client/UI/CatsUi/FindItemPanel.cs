using Game.Localization;
using Moxa.Engine;
using Shared.Assets;

namespace Game.UI.CatsUi;

/// <summary>One place where an item can be found, with a button that leads there or the reason why the place is still locked.</summary>
public sealed class FindItemPanel : UiPanel<Popup>
{
    [SceneField] private SceneObject _goToButton = null!;
    [SceneField] private LText _requirementText = null!;

    public override void Show() => Show(TextParams.Empty);

    public void Show(TextParams unlockText)
    {
        _goToButton.SetActive(unlockText.IsEmpty);
        _requirementText.Object.SetActive(!unlockText.IsEmpty);
        if (!unlockText.IsEmpty) _requirementText.SetTextParams(unlockText);
        base.Show();
    }
}
