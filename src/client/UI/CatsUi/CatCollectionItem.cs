/*
 * Makes the card clickable for cats that live in town or can be summoned, and opens the cat's own
 * popup on a click. The current popup is closed first, and CatViewPopup gets a function that can
 * open it again.
 */
using Game.UI.Common;
using Game.Utility;

namespace Game.UI.CatsUi;

/// <summary>A cat's card in its house or on a poster of the museum.</summary>
public sealed class CatCollectionItem : CatCard
{
    public override void Setup(CatStatus.Content content)
    {
        base.Setup(content);
        Button.Interactable = content.IsSummoned || content.CanBeSummoned;
    }

    public override void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{index}";

    public override async Task HandleClick()
    {
        var content = Content;
        if (content.IsUnknown || Popup.IsClosing) return;
        // A cat that isn't ready to be summoned ends the click here, and the list stays open.
        if (content.CanBeSummoned && !content.Model!.CheckReadyForSummon(ClosePopup, showPopups: true).IsSuccess) return;
        await ClosePopup();
        _ = CatViewPopup.TryToOpen(content, Popup switch
        {
            CatHousePopup { Building: var house } => () => CatHousePopup.TryOpen(house, force: true).HandleErrors(),
            MuseumCollectionPopup { Collection: var poster } => () => MuseumCollectionPopup.TryOpen(poster, force: true).HandleErrors(),
            _ => null,
        });
    }

    private Task ClosePopup()
    {
        // Cleared so that this close doesn't run what was meant for a normal one.
        Popup.Closed = null;
        return Popup.Close();
    }
}
