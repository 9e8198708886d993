using Game.UI.Shop;
using Moxa.Content.Pictures;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>Clicks the HUD's shop button, and a tab if one is given, and waits until all cards stand still.</summary>
    public ShopPopup OpenShop(ShopPopup.Page? page = null)
    {
        Until(PopupSample.MakeRoom);
        Click("ArchShopBTN");
        var shop = UntilShown<ShopPopup>();
        if (page is not null) Click($"ShopPopup/Tab{page}");
        Until(() => shop.IsReady);
        return shop;
    }

    public void UntilStoreAnswers() => Until(Game.IapManager.IsStoreInitialized);
}
