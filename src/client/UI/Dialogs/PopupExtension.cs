using Game.Localization;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Buildings;
using Game.Utility;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;

namespace Game.UI.Dialogs;

/// <summary>Dialogs that ask the player to build or upgrade something first, because a bed or room in a storage is missing.</summary>
public static class PopupExtension
{
    public static SuggestUpgradeBuildingPopup.Content CreatePurchaseHouseContent(BuildingItem model, Func<Task>? handleAccept) =>
        CreateHouseContent(model, "ui.mb.t.buy.cathouse", "ui.mb.b.buy", handleAccept) with { Item = model };

    public static SuggestUpgradeBuildingPopup.Content CreateRestoreHouseContent(Building unit, Func<Task>? handleAccept) =>
        CreateHouseContent(unit.Item, "ui.mb.t.restore.cathouse", "ui.bupgrade.b.restore", handleAccept) with { Building = unit };

    public static SuggestUpgradeBuildingPopup.Content CreateUpgradeHouseContent(Building unit, Func<Task>? handleAccept) =>
        CreateHouseContent(unit.Item, "ui.mb.t.upgrade.cathouse", "ui.bupgrade.b.upgrade", handleAccept) with { Building = unit };

    /// <summary>Suggests more room for an item: to upgrade its storage, or to buy one.</summary>
    public static SuggestUpgradeBuildingPopup.Content CreateStorageContent(Item item, Func<Task>? handleAccept)
    {
        var (building, model) = FindStorage(item);
        var (header, description, accept) = (building, model) switch
        {
            ({ IsMaxLevelReached: true }, _) => ("ui.mb.h.upgrade.storage", "ui.mb.t.largest.storage", "ui.mb.b.close"),
            (not null, _) => ("ui.mb.h.upgrade.storage", "ui.mb.t.upgrade.storage", "ui.mb.b.upgrade"),
            (_, not null) => ("ui.mb.h.buy.storage", "ui.mb.t.buy.storage", "ui.mb.b.buy"),
            _ => ("ui.mb.h.not.enough", "ui.mb.t.noresources", "ui.mb.b.close"),
        };
        return new(handleAccept)
        {
            Building = building,
            Item = model,
            Header = model.About(header),
            Description = model.About(description),
            Accept = TextParams.Format(accept),
        };
    }

    /// <summary>The building that keeps an item, if the town has one, and the model of such a building.</summary>
    public static (Building? Building, BuildingItem? Model) FindStorage(Item item)
    {
        var gameArea = GameManager.GameArea;
        if (gameArea.Buildings.GetStorage(item) is { } storage) return (storage, storage.Item);
        var model = Array.Find(gameArea.Config.Buildings, building => item.ItemCategory == ItemCategory.Things
            ? building.ItemCategory == ItemCategory.Warehouse
            : building.ItemCategory == ItemCategory.Storage && building.ResourceItem == item);
        if (model is null) BuildingsLogger.Error(new InvalidOperationException($"No building stores {item.Name}."));
        return (null, model);
    }

    /// <summary>
    /// Names the storage that is too full for a coming reward. If there are several, names the one for which the most would be lost. Hides
    /// the label if there is enough room.
    /// </summary>
    public static void WarnOfFullStorage(this LText label, IReadOnlyItemArray reward)
    {
        var fitting = GameManager.GameArea.Inventory.GetFitting(reward);
        var excess = reward.Where(entry => LostOf(entry) > 0).MaxBy(LostOf);
        label.Object.SetActive(excess is not null);
        if (excess is not null) label.SetTextParams(FindStorage(excess.Item!).Model.About("th.finish.full"));

        long LostOf(ItemAmount entry) => reward.GetAmount(entry.Item) - fitting.GetAmount(entry.Item);
    }

    /// <summary>The text with this id, with the building's name filled in.</summary>
    public static TextParams About(this BuildingItem? model, string textId) => TextParams.Format(textId, "id_building", model?.TitleID);

    /// <summary>Shows the player the next step towards a bed for the cat.</summary>
    public static async Task OpenUpgradeCatHousePopup(CatData catModel, Func<Task>? handleAccept)
    {
        switch (GameManager.GameArea.Buildings.GetHouseForCat(catModel))
        {
            case null:
                await Suggest(CreatePurchaseHouseContent(catModel.House, handleAccept));
                break;
            case { IsBlocked: true }:
                FlyingTextPopup.OpenPopup(catModel.House.About("ui.binfo.unlock_special"));
                break;
            case { State: { IsUnderConstruction: false, IsRuins: true } } house:
                await Suggest(CreateRestoreHouseContent(house, handleAccept));
                break;
            case { State.IsUnderConstruction: false, IsMaxLevelReached: false } house when !catModel.HasFreeBed():
                await Suggest(CreateUpgradeHouseContent(house, handleAccept));
                break;
            case var house:
                if (handleAccept is not null) await handleAccept();
                await BuildingUpgradePopup.TryOpen(house);
                break;
        }

        // Adds the cat's name to the description, because only this method knows which cat needs the bed.
        Task Suggest(SuggestUpgradeBuildingPopup.Content content) => SuggestUpgradeBuildingPopup.TryOpen(content with
        {
            Description = TextParams.Format(
                content.Description.TextID, "id_building", catModel.House.TitleID, "id_cat", catModel.TitleID),
        });
    }

    private static SuggestUpgradeBuildingPopup.Content CreateHouseContent(
        BuildingItem model, string description, string accept, Func<Task>? handleAccept) => new(handleAccept)
        {
            Header = TextParams.Format("ui.mb.h.upgrade.cathouse"),
            Description = model.About(description),
            Accept = TextParams.Format(accept),
        };
}
