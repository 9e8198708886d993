using Game.Managers;

namespace Game.UI.Shop;

/// <summary>The shop: one strip of cards over six pages.</summary>
[Popup(nameof(ShopPopup), PopupPriority.Common, blockedByTutorial: false, "NotEnoughResourcesPopup", "SuggestUpgradeBuildingPopup")]
public sealed class ShopPopup : Popup
{
    /// <summary>A page's number is the index of its tab.</summary>
    public enum Page { Offers, Buildings, Decorations, Food, Materials, Premium }

    public static bool IsOpen => GameManager.Instance.UI.FindOpenedPopup<ShopPopup>() is { IsOpened: true };

    public Page? StartPage { get; private set; }
    public object? StartModel { get; private set; }

    /// <param name="model">What the shop points at, if it has a card for it.</param>
    public static async Task<ShopPopup> TryOpen(Page page, object? model = null, bool force = false)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ShopPopup>(UIManager.Layers.Ui, force);
        (popup.StartPage, popup.StartModel) = (page, model);
        popup.Open();
        return popup;
    }
}
