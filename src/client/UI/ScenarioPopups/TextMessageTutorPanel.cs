using Game.Localization;
using Moxa.Engine;
using Shared.Assets;

namespace Game.UI.ScenarioPopups;

/// <summary>A panel that reveals its text letter by letter.</summary>
public class TextMessageTutorPanel : UiPanel<Popup>
{
    [SceneField] private LText _tutorMessageLabel = null!;

    /// <summary>Completes when the whole text is shown.</summary>
    public Task GetTeletypeTask => _tutorMessageLabel.GetTeletypeFinished();
    public bool IsTeletypeActive => _tutorMessageLabel.IsTeletypeActive;

    public virtual void Setup(TextId messageId) => Setup(TextParams.Format(messageId.Key));

    public void Setup(TextParams textParams)
    {
        _tutorMessageLabel.SetTextParams(textParams);
        _tutorMessageLabel.StartTeletype(TeletypeType.Letter);
    }

    public void StopTeletype() => _tutorMessageLabel.StopTeletype();
}

/// <summary>The bubble of the <see cref="SpeechPopup"/>.</summary>
public sealed class ScenarioPanel : TextMessageTutorPanel;
