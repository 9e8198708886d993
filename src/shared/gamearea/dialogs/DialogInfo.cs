/*
 * Gathers the start, finish and pre-finish dialogs of one model from the design data. Create
 * searches the config once per mode, and the results stay fixed afterwards. The one thing that
 * changes is the flag behind ShowStartDialog, which StartDialogShown turns off for good.
 */
using Shared.Models;

namespace Shared.GameArea.Dialogs;

/// <summary>The dialogs of one adventure. Remembers whether the first one was already shown.</summary>
public sealed class DialogInfo
{
    private bool _showStartDialog = true;

    private DialogInfo()
    {
    }

    public DialogModel? StartDialogModel { get; private init; }
    public DialogModel? FinishDialogModel { get; private init; }
    public DialogModel? PreFinishDialogModel { get; private init; }

    public bool HasStartDialog => StartDialogModel is not null;
    public bool HasFinishDialog => FinishDialogModel is not null;
    public bool HasPreFinishDialog => PreFinishDialogModel is not null;
    public bool ShowStartDialog => _showStartDialog && HasStartDialog;

    public static DialogInfo Create(GameAreaState gameArea, Model model)
    {
        return new DialogInfo
        {
            StartDialogModel = Find(DialogModel.ActivationMode.AdventureStart),
            FinishDialogModel = Find(DialogModel.ActivationMode.AdventureFinish),
            PreFinishDialogModel = Find(DialogModel.ActivationMode.AdventurePreFinish),
        };

        // Takes the first match in config order, so a later dialog with the same model and mode is
        // ignored. Null if none matches, which makes the corresponding Has property false.
        DialogModel? Find(DialogModel.ActivationMode mode) =>
            gameArea.Config.DialogModels.FirstOrDefault(dialog => dialog.BelongTo == model && dialog.Activation == mode);
    }

    public void StartDialogShown() => _showStartDialog = false;
}
