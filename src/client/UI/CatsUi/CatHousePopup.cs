/*
 * Opens a list of cat cards for one building, with a sign instead when nobody lives there. TryOpen
 * waits for the popup, hands it the building and only then opens it. OnOpen builds the list, and
 * OnTownChanged redraws the cards in it.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Dialogs;
using Moxa.Engine;
using Shared.GameArea.Buildings;

namespace Game.UI.CatsUi;

/// <summary>Lists the cats that live in a house.</summary>
[Popup(nameof(CatHousePopup), PopupPriority.Common, false, nameof(SuggestUpgradeBuildingPopup))]
public sealed class CatHousePopup : Popup
{
    [SceneField] private LText _header = null!;
    [SceneField] private ItemsScrollView _catScroll = null!;
    [SceneField] private SceneObject _nobodyHome = null!;

    public Building Building { get; private set; } = null!;

    public static async Task<CatHousePopup> TryOpen(Building building, bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<CatHousePopup>(UIManager.Layers.Ui, force);
        // Must be set before Open, because OnOpen takes the title and the cats from it.
        popup.Building = building;
        popup.Open();
        return popup;
    }

    protected override void OnOpen(bool isReopening)
    {
        _header.ChangeTextId(Building.Item.TitleID);
        var cats = Building.GetSpecialization<SpecializationCatHouse>()!.Cats.GetCatStatusInfo();
        _catScroll.Setup<CatStatus.Content, CatCollectionItem>(cats);
        _nobodyHome.SetActive(cats.Count == 0);
    }

    /// <summary>
    /// Redraws the cards that are there. The list and the sign for an empty house are set only in
    /// OnOpen.
    /// </summary>
    protected override void OnTownChanged() => Object.AllInChildren<CatCard>().ForEach(card => card.Refresh());
}
