using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Dialogs;

namespace Game.UI.Bubbles;

/// <summary>Shows a dialogue from the design data line by line. The back button leads to the next line.</summary>
[Popup(nameof(DialogPopup))]
public sealed class DialogPopup : Popup
{
    [SceneField] private LText _message = null!;
    [SceneField] private Image _characterImage = null!;

    private DialogModel? _model;
    private int _currentIndex;

    public void Open(DialogModel model)
    {
        _model = model;
        Open();
    }

    public override void OnBackButton()
    {
        // Another popup on top of this layer blocks the press; an empty layer doesn't.
        if (GameManager.Instance.UI.GetTopOpenedPopup(UIManager.Layers.Ui) is { } top && top != this) return;
        if (_message.IsTeletypeActive) _message.StopTeletype();
        else ShowLine(_currentIndex + 1);
    }

    protected override void OnOpen(bool isReopening) => ShowLine(0);

    private void ShowLine(int index)
    {
        if (_model?.GetDialog(index) is not var (line, character))
        {
            // Must be the base version: the override would call ShowLine with the same index
            // again, without end.
            base.OnBackButton();
            return;
        }
        _currentIndex = index;
        _characterImage.Show(character);
        _message.ChangeTextId(line);
        _message.StartTeletype(TeletypeType.Letter);
    }
}
