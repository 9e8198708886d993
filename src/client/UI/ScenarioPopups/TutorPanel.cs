using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.ScenarioPopups;

/// <summary>A text panel with a next button. Every new text hides the button, until the popup calls <see cref="ShowNextButton"/>.</summary>
public sealed class TutorPanel : TextMessageTutorPanel
{
    [SceneField] private RectTransform? _popupRect = null;
    [SceneField] private SceneObject _nextButton = null!;

    public RectTransform PopupRect => _popupRect ?? Rect;

    public override void Setup(TextId messageId)
    {
        _nextButton.SetActive(false);
        base.Setup(messageId);
    }

    public void ShowNextButton() => _nextButton.SetActive(true);
}
