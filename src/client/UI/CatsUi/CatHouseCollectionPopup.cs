/*
 * Shows a cat house's title and a scrolling row of its cats. Open(Building) stores the house and
 * its specialization before it calls the plain Open, because OnOpened reads Spec to fill the
 * panel. Later changes in the town go straight to the existing cards.
 */
using Game.Localization;
using Game.UI.Common;
using Moxa.Engine;
using Shared.GameArea.Buildings;

namespace Game.UI.CatsUi;

/// <summary>An alternative dialog for a cat house. No screen opens it.</summary>
[Popup(nameof(CatHouseCollectionPopup))]
public sealed class CatHouseCollectionPopup : Popup
{
    [SceneField] private LText _title = null!;
    [SceneField] private CatCollectionPanel _collectionPanel = null!;

    public Building Unit { get; private set; } = null!;
    public SpecializationCatHouse Spec { get; private set; } = null!;

    public void Open(Building catHouseCollection)
    {
        Unit = catHouseCollection;
        Spec = Unit.GetSpecialization<SpecializationCatHouse>()!;
        _title.SetTextReplacement("id_building", Unit.Item.TitleID);
        Open();
    }

    protected override void OnOpened(bool isReopened)
    {
        base.OnOpened(isReopened);
        _collectionPanel.Setup(() => Spec.Cats.GetCatStatusInfo());
    }

    /// <summary>
    /// Each card reads its own cat again. The row itself isn't built anew, so the number of cards
    /// stays the same.
    /// </summary>
    protected override void OnTownChanged() => Object.AllInChildren<CatCard>().ForEach(card => card.Refresh());
}

/// <summary>A row of cards for the cats that a function returns.</summary>
public sealed class CatCollectionPanel : UiPanel<CatHouseCollectionPopup>
{
    [SceneField] private ItemsScrollView _scroll = null!;

    /// <summary>
    /// The function is called once, right here, so the row holds the cats of that moment.
    /// </summary>
    public void Setup(Func<IEnumerable<CatStatus.Content>> getContent) => _scroll.Setup<CatStatus.Content, CatCollectionItem>(getContent());
}
