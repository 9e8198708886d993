using Game.Managers;
using Game.Sound;
using Game.UI.Dialogs;
using Game.UI.Main;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.Gameboard;

/// <summary>A building that makes something to collect.</summary>
public sealed class ExtractionObject : BuildingObject
{
    private SpecializationExtraction? _specialization;

    /// <summary>The sound for collecting what the building makes.</summary>
    public AudioClipGroup? OnCollectClipGroup =>
        Item.ResourceItem == Area.GameArea.Config.FoodItem ? SoundGeneralHolder.Instance?.CollectFood
        : Item.ResourceItem == Area.GameArea.Config.CoinItem ? SoundGeneralHolder.Instance?.CollectCoin
        : SoundGeneralHolder.Instance?.CollectMaterial;

    public override void Setup(GameAreaObject area, Building unit)
    {
        _specialization = unit.GetSpecialization<SpecializationExtraction>();
        base.Setup(area, unit);
    }

    /// <param name="force">Whether to collect even an amount that is too small for the indicator over the building.</param>
    public void OnExtractionClick(bool force)
    {
        if (_specialization is null || Unit is null || (!force && !_specialization.CanShowNotification)) return;
        if (_specialization.GetExtractedResource() is not { Amount: > 0, Item: { } item }) return;
        if (!Area.GameArea.Inventory.CanAddItem(item)) SuggestStorage(item);
        else if (GameManager.Instance.StateProcessor.Update(new SpecializationExtraction.Collect(Unit)) is { } collected)
        {
            ResourceCollected(collected.Result);
            SoundManager.Instance?.PlayClipGroup(OnCollectClipGroup, Transform);
        }
    }

    public void ResourceCollected(ItemAmount resource) => HudPanel.AddFlyingItems(new ItemArray(resource), Object);

    private void SuggestStorage(Item item)
    {
        if (Area.GameArea.Buildings.GetStorage(item) is null) return;
        // Close the building's action buttons first: the dialog would wait in the queue for as long as they are shown.
        Area.StopSelection();
        SuggestUpgradeBuildingPopup.TryOpenVoid(PopupExtension.CreateStorageContent(item, handleAccept: null));
    }
}
