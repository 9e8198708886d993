using Game.Assets;
using Game.Managers;
using Game.UI.Shop;
using Game.Utility;

namespace Game.UI.CatsUi;

/// <summary>A cat's card in the Catopedia. A click opens the cat, or the next step towards summoning it.</summary>
public sealed class CatopediaItem : CatCard
{
    protected override RaritySettings Ground => Content.IsSummoned ? base.Ground : GameManager.UiSettings.CatRaritySettings.Default;

    /// <summary>Names the card after its cat, so that scripts find the card wherever it stands in the list.</summary>
    public override void SetupName(string prefix, int index) => Object.Name = $"{prefix}_{Content.Model!.Name}";

    public override Task HandleClick() => Popup is CatopediaPopup { IsClosing: false } ? Button.DisableWhile(Follow) : Task.CompletedTask;

    private async Task Follow()
    {
        var (content, model) = (Content, Content.Model!);
        // If the player has all the tokens already, the cat can be summoned without the shop.
        if (content is { IsSummoned: false, HasOffer: true, TokenProgress: < 1 })
        {
            await Popup.Close();
            await ShopPopup.TryOpen(ShopPopup.Page.Offers, GameManager.GameArea.OffersManager.GetOffer(model), force: true);
        }
        else if (content is { IsSummoned: false, TokenProgress: < 1 }) await CatopediaLockCatPopup.TryOpen(content);
        else if (content.IsSummoned || model.CheckReadyForSummon(Popup.Close, showPopups: true).IsSuccess)
        {
            await Popup.Close();
            _ = CatViewPopup.TryToOpen(content, () => _ = CatopediaPopup.TryOpen(force: true).HandleErrors());
        }
    }
}
