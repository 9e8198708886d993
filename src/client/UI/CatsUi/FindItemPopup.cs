/*
 * Offers up to three places for an item, chosen by its category and by what the town has
 * available. TryOpen stores the item before Open, because OnOpen reads it. A click closes this
 * popup and those beneath it, one after another, and then opens the chosen place.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Shop;
using Game.UI.TreasureHunting;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.CatsUi;

/// <summary>Says where an item is to be found, and takes the player there.</summary>
[Popup(nameof(FindItemPopup))]
public sealed class FindItemPopup : Popup
{
    [SceneField] private LText _header = null!;
    [SceneField] private LText _description = null!;
    [SceneField] private ItemIcon _itemIcon = null!;
    [SceneField] private FindItemPanel _thPanel = null!;
    [SceneField] private FindItemPanel _dungeonPanel = null!;
    [SceneField] private FindItemPanel _shopPanel = null!;
    [SceneField] private SceneObject _emptyPanel = null!;

    private Item _wantedItem = null!;

    public static async Task<FindItemPopup> TryOpen(Item wantedItem)
    {
        var popup = await GameManager.Instance.UI.AddPopup<FindItemPopup>(UIManager.Layers.Ui);
        popup._wantedItem = wantedItem;
        popup.Open();
        return popup;
    }

    public async Task HandleClick(Button goButton)
    {
        if (IsClosing) return;
        // The panel is looked up before Close, while the button is still sure to be in its
        // hierarchy. It decides the destination at the end.
        var (ui, panel) = (GameManager.Instance.UI, goButton.Object.InParents<FindItemPanel>());
        await Close();
        // The dialog of a locked cat may have led here and still be closing. It has to close before its parent, the Catopedia.
        if (ui.FindOpenedPopup<CatopediaLockCatPopup>() is { } lockedCat) await lockedCat.Close();
        // The cat's view has to be gone before the Catopedia below, too.
        if (ui.FindOpenedPopup<CatViewPopup>() is { } card) await card.CloseForGood();
        if (ui.FindOpenedPopup<CatopediaPopup>() is { } catopedia) await catopedia.Close();
        if (panel == _shopPanel) await ShopPopup.TryOpen(ShopPopup.Page.Offers, null, force: false);
        else if (panel == _thPanel) await ThBriefingPopup.TryOpen(force: false);
        else await DungeonBriefingPopup.TryOpen(force: false);
    }

    protected override void OnOpen(bool isReopening)
    {
        _header.SetTextReplacement("item", LocalizationManager.Instance.Get(_wantedItem.TitleID));
        _description.ChangeTextId(_wantedItem.DescriptionID);
        _itemIcon.Show(_wantedItem);
        var town = GameManager.GameArea;
        var isToken = _wantedItem.ItemCategory == ItemCategory.Token;
        // For an item of category Things with the dungeon available, _thPanel and _dungeonPanel
        // are shown, but not the shop. An item of another category gets only _emptyPanel.
        var isBuried = isToken || _wantedItem.ItemCategory == ItemCategory.Things;
        Offer(_thPanel, isBuried);
        Offer(_dungeonPanel, isBuried && town.IsDungeonAvailable);
        Offer(_shopPanel, isToken && town.OffersManager.HasOffers);
        _emptyPanel.SetActive(!isBuried);
    }

    /// <summary>
    /// Dungeon and offers may have changed, so the places are worked out again for the same item.
    /// </summary>
    protected override void OnTownChanged() => OnOpen(isReopening: true);

    private static void Offer(FindItemPanel place, bool hasItem)
    {
        // Show without an argument passes an empty unlock text, so the panel shows its button and
        // no requirement.
        if (hasItem) place.Show();
        else place.Hide();
    }
}
