/*
 * Offers a choice when a reward overflows: one button closes the popup and runs the collect
 * callback, the other closes it and leads to an upgrade or the shop. TryOpen finds the storage,
 * and Queue puts it with both callbacks into _content before opening, since OnOpen reads picture,
 * text and button label from there. The popup adds no items itself; that is left to the callbacks.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Buildings;
using Game.UI.Common;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.UI.Dialogs;

/// <summary>Shown when a reward doesn't fit into its storage: the player takes only what fits, or makes room first.</summary>
[Popup(nameof(CollectResourcesPopup))]
public sealed class CollectResourcesPopup : Popup
{
    /// <param name="Building">The storage of the first item that doesn't fit.</param>
    /// <param name="BuildingItem">The model of that storage or, if the town has none, the building to buy.</param>
    public readonly record struct Content(Building? Building, BuildingItem? BuildingItem, Action? HandleCollect, Action? HandleUpgrade);

    [SceneField] private Image _buildingIcon = null!;
    [SceneField] private LText _description = null!;
    [SceneField] private LText _buttonLabel = null!;

    private Content _content;

    /// <param name="items">A reward of which at least one entry doesn't fit.</param>
    public static void TryOpen(IReadOnlyItemArray items, Action? handleUpgrade, Action? handleCollect)
    {
        // Only the first entry that doesn't fit counts: if the second and third of three are too
        // much, the second one's storage is shown. First throws if all fit.
        var excess = items.First(item => !GameManager.GameArea.Inventory.CanAddItemAmount(item));
        var (building, model) = PopupExtension.FindStorage(excess.Item!);
        Queue(new(building, model, handleCollect, handleUpgrade)).HandleErrors();
    }

    public void HandleUpgradeBuyClick() => MakeRoom(_content).HandleErrors();
    public void HandleCollectClick() => Collect(_content).HandleErrors();

    public override void DebugOpen()
    {
        var (building, model) = PopupExtension.FindStorage(GameManager.GameArea.Config.CoinItem);
        _content = new(building, model, HandleCollect: null, HandleUpgrade: null);
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        var model = _content.BuildingItem;
        _buildingIcon.Show(_content.Building?.GetPicture() ?? model?.Icon ?? default);
        // The arms are tried in order, so a missing model wins over a missing building. The first
        // and third arms label a button that only closes, and have to match the early return in
        // MakeRoom.
        var (text, button) = _content switch
        {
            { BuildingItem: null } => ("ui.mb.t.noresources", "ui.mb.b.close"),
            { Building: null } => ("ui.mb.t.buy_collect", "ui.mb.b.buy"),
            { Building.IsMaxLevelReached: true } => ("ui.mb.t.largest_collect", "ui.mb.b.later"),
            _ => ("ui.mb.t.upgrade_colect", "ui.mb.b.upgrade"),
        };
        _description.SetTextParams(model.About(text));
        _buttonLabel.ChangeTextId(button);
    }

    private static async Task Queue(Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<CollectResourcesPopup>(UIManager.Layers.Ui);
        popup._content = content;
        popup.Open();
    }

    /// <summary>
    /// Content is passed by value, so a change of _content during the wait for Close has no effect
    /// here.
    /// </summary>
    private async Task MakeRoom(Content content)
    {
        await Close();
        // With nothing to buy or upgrade, the click ends here and neither callback runs.
        if (content is { BuildingItem: null } or { Building.IsMaxLevelReached: true }) return;
        content.HandleUpgrade?.Invoke();
        if (content.Building is { } building) await BuildingUpgradePopup.TryOpen(building);
        else await ShopPopup.TryOpen(ShopPopup.Page.Buildings, content.BuildingItem, force: false);
    }

    private async Task Collect(Content content)
    {
        await Close();
        content.HandleCollect?.Invoke();
    }
}
