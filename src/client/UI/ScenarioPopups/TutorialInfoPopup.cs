using Game.Localization;
using Moxa.Engine;
using Shared.Assets;

namespace Game.UI.ScenarioPopups;

/// <summary>A message in the middle of the screen. When the whole text is shown, a button appears that closes the popup.</summary>
[Popup(nameof(TutorialInfoPopup))]
public sealed class TutorialInfoPopup : Popup
{
    [SceneField] private TutorPanel _message = null!;
    [SceneField] private SceneObject _continueButton = null!;

    private string? _textId, _continueTextId;

    /// <param name="continueTextId">The id of the button's text. If null, there is only an arrow.</param>
    public void Open(string textId, string? continueTextId)
    {
        (_textId, _continueTextId) = (textId, continueTextId);
        Open();
    }

    public Task GetTeletypeFinished() => _message.GetTeletypeTask;

    public override void DebugOpen() => Open("tutor.text.t_th_goal", "tutor.button.yup");

    public override void OnBackButton()
    {
        if (_message.IsTeletypeActive) _message.StopTeletype();
        else SimpleClose();
    }

    protected override void OnOpen(bool isReopening)
    {
        _continueButton.SetActive(false);
        if (_continueTextId is not null) _continueButton.InChildren<LText>(inactive: true)!.ChangeTextId(_continueTextId);
        _message.Setup(new TextId(_textId));
    }

    protected override void OnFrameUpdate()
    {
        if (_message.IsTeletypeActive) return;
        if (_continueTextId is null) _message.ShowNextButton();
        else _continueButton.SetActive(true);
    }
}
