/*
 * Fills a shop card from a building's initial state and starts its placement in the town.
 * HandleBuy checks requirements, then the price, and goes on to StartPlacement directly or by way
 * of the popup for missing resources. For decorations, StartPlacement also registers OfferAnother,
 * which leads back to HandleBuy, so that a player can place several in a row. Nothing is charged
 * here.
 */
using Game.Assets;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Game.UI.Shop.ShopElements;

/// <summary>
/// The card of a building or a decoration. Its button lets the player choose a place in the town. The building is paid for when the place
/// is confirmed.
/// </summary>
public sealed class BuildingView : ShopItemView
{
    [SceneField] private SceneObject _timerSection = null!;
    [SceneField] private Label _timerLabel = null!;

    /// <summary>Shown for decorations in place of the construction time, because they are built at once.</summary>
    [SceneField] private SceneObject _sizeSection = null!;
    [SceneField] private Label _sizeLabel = null!;

    private BuildingItem Item => (BuildingItem)Model!;
    private bool IsDecoration => Item.ItemCategory == ItemCategory.Decoration;

    /// <summary>
    /// The building that an unmet check names, or null if the result holds no such requirement.
    /// </summary>
    protected override BuildingItem? GotoModel => Check(price: null).GetRequirement<HaveBuildingRequirement>()?.BuildingModel;

    protected override void FinishSetup()
    {
        // Scripts find the card by this name.
        Object.Name = Item.Name;
        _timerLabel.Text = TimeSpan.FromSeconds(Item.InitialState.ConstructionDuration).ToUserFrendlyString();
        _sizeLabel.Text = $"{Item.SizeX} × {Item.SizeY}";
        // Built before the content because an empty price gets the word for free in place of
        // items.
        var price = new ItemsButtonView.Content().SetItemsArray(Item.InitialState.Price);
        Setup(new Content
        {
            Sprite = Item.Icon.Load(),
            Header = TextParams.Format(Item.TitleID),
            Info = TextParams.Format(Item.DescriptionID),
            Unlock = Check(price: null).GetErrorText(),
            BuyContent = price.Items.IsEmpty() ? price.SetLabel(TextId.Parse("ui.word.free")) : price,
            NotificationKey = Item.Name,
        });
    }

    protected override void ShowContent()
    {
        base.ShowContent();
        // Time and size exclude each other, and a locked card shows neither.
        _timerSection.SetActive(!IsLocked && !IsDecoration);
        _sizeSection.SetActive(!IsLocked && IsDecoration);
    }

    protected override void Clean()
    {
        // Hides what ShowContent may have shown, so that no section is left over from the previous
        // state.
        _timerSection.SetActive(false);
        _sizeSection.SetActive(false);
        base.Clean();
    }

    protected override Task HandleBuy(SceneObject? sender)
    {
        var price = Item.InitialState.Price;
        var result = Check(price);
        // Requirements come before money: a player who lacks both sees the requirement's text and
        // isn't asked to get resources for something still locked.
        if (!result.IsRequirementsSuccess) return FlyingTextPopup.DoOpenPopup(result.GetErrorText());
        if (result.CanPurchase) return StartPlacement();
        return NotEnoughResourcesPopup.TryOpen(new(price!, StartPlacement, funcGo: CloseShop), force: false);
    }

    /// <summary>
    /// Pass a null price to ask about requirements alone. The card's lock text and GotoModel do so,
    /// since a lack of money mustn't lock the card.
    /// </summary>
    private RequirementResult Check(IReadOnlyItemArray? price)
    {
        var result = new RequirementResult();
        GameArea.CheckRequirements(Item.InitialState.Requirements, price, result);
        return result;
    }

    private Task StartPlacement()
    {
        var building = GameManager.Instance.GameAreaObject.BuyNewBuilding(Item);
        // The building can be null, in which case there is nothing to confirm, but the shop closes
        // all the same.
        if (IsDecoration) building?.SetBuyConfirmationhandler(OfferAnother);
        return CloseShop();
    }

    private void OfferAnother(bool wasConfirmed)
    {
        // Goes through the whole purchase again, so each further copy is checked against what is
        // left after the last one. With money for two, the third try opens the popup for missing
        // resources. Declining a place ends the chain.
        if (wasConfirmed) HandleBuy(sender: null).HandleErrors();
    }
}
