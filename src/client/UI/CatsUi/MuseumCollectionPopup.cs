/*
 * Shows a collection's cats, its counter and the state of its reward, and lets the player collect
 * that reward. Open(collection) must be used rather than the plain Open, because it sets the
 * Collection that OnOpen and Refresh read. Refresh redraws what can change during play, while
 * OnOpen adds the description, the bonus text and the scroll position.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.GameArea.Collections;

namespace Game.UI.CatsUi;

/// <summary>One collection of the museum: its cats, and the reward for having all of them in town.</summary>
[Popup(nameof(MuseumCollectionPopup), PopupPriority.Unspecified, false, nameof(SuggestUpgradeBuildingPopup))]
public sealed class MuseumCollectionPopup : Popup
{
    [SceneField] private LText _header = null!;
    [SceneField] private ScrollRect _catScroll = null!;
    [SceneField] private CatCollectionItem _template = null!;
    [SceneField] private CollectionDescription _collectionDescription = null!;
    [SceneField] private CollectionCatCounter _collectionCounter = null!;
    [SceneField] private CollectionBonusItem _collectionBonus = null!;
    [SceneField] private LText _bonusText = null!;

    public Collection Collection { get; private set; } = null!;

    public static async Task<MuseumCollectionPopup> TryOpen(Collection collection, bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<MuseumCollectionPopup>(UIManager.Layers.Ui, force);
        popup.Open(collection);
        return popup;
    }

    public void Open(Collection collection)
    {
        Collection = collection;
        // Marks the collection as seen, which CollectionsItem checks for its badge.
        MuseumObject.InTown?.SetCollectionShown(collection);
        Open();
    }

    public void Refresh()
    {
        _header.ChangeTextId(Collection.Data.TitleId);
        // The counter keeps this function and calls it at each of its own refreshes, so the
        // numbers are read anew and not frozen here.
        _collectionCounter.Setup(() => new(
            IsCollected: Collection.IsRewarded,
            TotalCatAmount: Collection.Data.Items.Count,
            CurrentCatAmount: GameManager.GameArea.Cats.Count(cat => Collection.HasItem(cat.Data))));
        // Activate is -1, so the panel's own button stays hidden. IsActive is tested before
        // IsLocked, so a rewarded collection shows as active even when CanBeRewarded is false.
        _collectionBonus.Setup(new(Activate: -1, IsActive: Collection.IsRewarded, IsLocked: !Collection.CanBeRewarded));
        _catScroll.Content.SetupItems(Collection.Data.Items.OfType<CatData>().GetCatStatusInfo(), _template);
    }

    /// <summary>Tells the player that some of the cats aren't in town yet.</summary>
    public static void AskForTroupe() => HudPanel.ShowTooltip("cats.collections.bonus.locked");

    public void OnRewardClick(Button button)
    {
        if (!Collection.CanBeRewarded) return;
        // Without a result from the state processor, nothing flies and nothing is redrawn.
        if (GameManager.Instance.StateProcessor.Update(new Collection.Collect(Collection)) is not { } collect) return;
        HudPanel.AddFlyingItems(collect.Reward, button.Object);
        Refresh();
    }

    protected override void OnOpen(bool isReopening)
    {
        _collectionDescription.Setup(Collection);
        _bonusText.ChangeTextId(Collection.Data.BonusDescriptionId);
        Refresh();
        // Set here and not in Refresh, so that collecting the reward or a change in the town
        // doesn't move the list.
        _catScroll.NormalizedPosition = Vector2.UnitY;
    }

    protected override void OnTownChanged() => Refresh();
}
