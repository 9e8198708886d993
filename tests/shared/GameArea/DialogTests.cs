/*
 * Checks how an adventure building gets its start dialog from the design data, and that the dialog
 * is offered only until it is reported as shown.
 */
using Shared.Assets;
using Shared.GameArea.Dialogs;
using SharedTests.Design;

namespace SharedTests.GameArea;

public class DialogTests
{
    [Fact]
    public void An_adventure_finds_its_dialogs_and_shows_the_first_once()
    {
        var design = new SampleDesign();
        DialogModel Dialog(string name, DialogModel.ActivationMode mode) => Records.Make<DialogModel>(new
        {
            Name = name, BelongTo = design.Farm, Activation = mode,
            _dialogs = new[] { new TextId("hello") }, _characterSprites = new[] { new SpriteRef("cats/Lucky") },
        });
        var start = Dialog("Start", DialogModel.ActivationMode.AdventureStart);
        // Both dialogs belong to the farm and have the same activation, so the order in this array
        // decides: the first one becomes the start dialog.
        design.Data.With(new { _dialogModels = new[] { start, Dialog("Another", DialogModel.ActivationMode.AdventureStart) } });

        var dialogs = DialogInfo.Create(new TestTown(design: design).Area, design.Farm);
        Assert.Same(start, dialogs.StartDialogModel);
        Assert.Equal((true, false), (dialogs.ShowStartDialog, dialogs.HasFinishDialog));
        dialogs.StartDialogShown();
        // Showing the dialog ends only the wish to show it; the dialog itself stays available.
        Assert.Equal((false, true), (dialogs.ShowStartDialog, dialogs.HasStartDialog));

        Assert.Equal("Lucky", start.GetDialog(0)!.Value.Character.GetFileName());
        // The dialog has one text, at index 0, so index 1 gives null instead of throwing.
        Assert.Null(start.GetDialog(1));
    }
}
