using Game.UI.CatsUi;
using Game.UI.Common;
using Shared.GameArea.Cats;

namespace ClientTests;

public sealed partial class TestTown
{
    public CatViewPopup OpenCard(CatData cat)
    {
        CatViewPopup.TryToOpen(cat.GetCatStatusInfo());
        return UntilShown<CatViewPopup>();
    }

    /// <summary>Clicks on the box of a summon until it opens, and waits until the cat's card is open or has closed.</summary>
    public void OpenBox()
    {
        var card = UntilShown<CatViewPopup>();
        Until(() => Find("CatViewPopup/TapMe") is not null);
        while (Find("CatViewPopup/GiftBox") is { } box) Click(box);
        Until(() => card.View == CatViewPopup.ViewState.Default || card.IsClosed);
    }
}
