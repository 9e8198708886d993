/*
 * Leads the player to the building that stands in the way, using a Content that is mostly built by
 * PopupExtension. TryOpen stores it, OnOpen shows its texts and picture, and a click passes it to
 * Accept. Accept closes the popup, then goes to the upgrade of an existing building or to the shop
 * for a model, running the caller's callback on the way.
 */
using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Buildings;
using Game.UI.Common;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Items;

namespace Game.UI.Dialogs;

/// <summary>
/// Suggests a building that the player has to upgrade first. If the town doesn't have the building yet, leads to the shop.
/// </summary>
[Popup(nameof(SuggestUpgradeBuildingPopup))]
public sealed class SuggestUpgradeBuildingPopup : Popup
{
    /// <param name="FuncAccept">Runs before the player is taken elsewhere.</param>
    public sealed record Content(Func<Task>? FuncAccept)
    {
        public Building? Building { get; init; }
        /// <summary>The kind of building to show in the shop if the town has none to upgrade.</summary>
        public BuildingItem? Item { get; init; }
        public TextParams Header { get; init; }
        public TextParams Description { get; init; }
        public TextParams Accept { get; init; }

        /// <summary>
        /// Without a callback this is a finished task, so Accept can await it either way.
        /// </summary>
        public Task HandleAccept() => FuncAccept?.Invoke() ?? Task.CompletedTask;
    }

    [SceneField] private Image _buildingIcon = null!;
    [SceneField] private LText _header = null!;
    [SceneField] private LText _description = null!;
    [SceneField] private LText _acceptLabel = null!;

    private Content _content = null!;

    public static async Task<SuggestUpgradeBuildingPopup> TryOpen(Content content)
    {
        var popup = await GameManager.Instance.UI.AddPopup<SuggestUpgradeBuildingPopup>(UIManager.Layers.Ui);
        // Has to come before Open, because OnOpen fills the popup from it.
        popup._content = content;
        popup.Open();
        return popup;
    }

    public static void TryOpenVoid(Content content) => TryOpen(content).HandleErrors();

    public void HandleAcceptClick() => Accept(_content).HandleErrors();

    public override void DebugOpen()
    {
        _content = PopupExtension.CreateStorageContent(GameManager.GameArea.Config.FoodItem, handleAccept: null);
        Open();
    }

    protected override void OnOpen(bool isReopening)
    {
        // Content for a storage can carry both a building and its model. The building's own
        // picture then wins over the model's icon.
        _buildingIcon.Show(_content.Building?.GetPicture() ?? _content.Item?.Icon ?? default);
        _header.SetTextParams(_content.Header);
        _description.SetTextParams(_content.Description);
        _acceptLabel.SetTextParams(_content.Accept);
    }

    private async Task Accept(Content content)
    {
        await Close();
        if (content.Building is { IsMaxLevelReached: true }) return;        // The button only closes the popup.
        // The building is checked before the model for the same reason: a storage that already
        // stands is upgraded, not bought again. With neither, the click only closes the popup.
        if (content.Building is { } building)
        {
            await content.HandleAccept();
            // A blocked building can't be opened for an upgrade, so a short text appears instead.
            // The callback has already run by then.
            if (building.IsBlocked) FlyingTextPopup.OpenPopup(TextParams.Format("ui.binfo.unlock"));
            else await BuildingUpgradePopup.TryOpen(building);
        }
        else if (content.Item is { } model)
        {
            // With the shop already open the player isn't taken away from anything, so the
            // callback is skipped and the shop only turns to the model.
            if (!ShopPopup.IsOpen) await content.HandleAccept();
            await ShopPopup.TryOpen(ShopPopup.Page.Buildings, model, force: false);
        }
    }
}
