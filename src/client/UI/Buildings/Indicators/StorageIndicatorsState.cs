using Game.Gameboard;
using Game.UI.Dialogs;
using Moxa.Engine.Drawing;
using Shared.GameArea.Items;

namespace Game.UI.Buildings.Indicators;

/// <summary>For storages. Their red mark says that they are in ruins, as on other buildings, or that they are full.</summary>
public sealed class StorageIndicatorsState : BuildingIndicatorsState
{
    private readonly Item? _storedItem;
    private readonly Sprite? _pointerSprite;

    public StorageIndicatorsState(BuildingObject building) : base(building)
    {
        var (resource, config) = (Unit.Item.ResourceItem, Unit.GameArea.Config);
        // The warehouse has no item of its own. All things share its room, so any of them tells whether it is full.
        _storedItem = resource ?? config.Items.FirstOrDefault(item => item.ItemCategory == ItemCategory.Things);
        _pointerSprite =
            resource == config.CoinItem ? PointerIndicators.TreasureIsFull
            : resource == config.FoodItem ? PointerIndicators.BarnIsFull
            : resource == config.MaterialsItem ? PointerIndicators.StorageIsFull
            : PointerIndicators.WarehouseIsFull;
        Contents = [UpgradeContent, new RedMarkIndicatorContent(() => CanBeRestored || IsFull, ExplainMark)];
    }

    private bool IsFull => _storedItem is not null && !Unit.GameArea.Inventory.CanAddItem(_storedItem);

    public override Sprite? GetPointerSprite() => base.GetPointerSprite() ?? (IsFull ? _pointerSprite : null);

    private void ExplainMark()
    {
        // At the last level, the upgrade popup would only congratulate the player, and not say that the storage is full.
        if (!Unit.IsMaxLevelReached) OpenUpgradePopup();
        else SuggestUpgradeBuildingPopup.TryOpenVoid(PopupExtension.CreateStorageContent(_storedItem!, handleAccept: null));
    }
}
