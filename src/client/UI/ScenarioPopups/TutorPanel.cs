using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;

namespace Game.UI.ScenarioPopups;

/// <summary>A text panel with a next button, which every new text hides. Its popup says when the button comes back.</summary>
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
