/*
 * Lists what the next level of a cat costs and handles the feed button. A click goes through
 * HandleFeedClick to TryFeedCat, which checks the requirements and the price. If both are met,
 * FeedCat changes the game state, and then reports it, sends the reward flying and tells the
 * popup. If not, one of two helpers picks a dialog for what is missing, and a flying text with the
 * error stands in when neither has one.
 */
using Game.Analytics;
using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Common;
using Game.UI.Dialogs;
using Game.UI.Main;
using Game.UI.Shop;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Game.UI.CatsUi.CatViewElements;

/// <summary>Shows the price of a cat's next level. The button feeds the cat, or opens a dialog that helps with what is missing.</summary>
public sealed class FeedView : UiPanel<CatViewPopup>
{
    [SceneField] private RectTransform _costs = null!;
    [SceneField] private ResourceView _resourceView = null!;
    [SceneField] private Selectable _feedButton = null!;
    [SceneField] private NotificationView _notification = null!;
    [SceneField] private Color _resourceNotEnoughColor = new(1, 0, 0, 1);

    private Cat _cat = null!;

    private static GameAreaState Town => GameManager.GameArea;

    public void Setup(CatStatus.Content content)
    {
        _cat = content.Cat!;
        var rows = _cat.Level.FeedCost.Select(cost => new ResourceView.Content(cost.Item, GetContentText(cost)));
        _costs.SetupItems([.. rows], _resourceView);
        _notification.SetGreenWarning();
        _notification.SetVisible(_cat.Level.CanFeed());
    }

    /// <summary>"800/1.5K": what the player has, and what is needed, highlighted if the player has less.</summary>
    public string GetContentText(ItemAmount ia)
    {
        // The exact amounts are compared, not their shortened texts, so the colour is right even
        // where both texts look alike.
        var held = Town.Inventory.GetItemAmount(ia.Item!).Amount;
        var needed = ia.Amount.FormatCounterText();
        if (held < ia.Amount) needed = $"<color={_resourceNotEnoughColor.GetAsSpecialString()}>{needed}</color>";
        return $"{held.FormatCounterText()}/{needed}";
    }

    // A double click feeds the cat only once.
    public Task HandleFeedClick() =>
        _cat.Level.IsMaxLevelReached || World.Pointers.Current.IsRepeat ? Task.CompletedTask : _feedButton.DisableWhile(TryFeedCat);

    /// <returns>Completes when the cat is fed, or when a dialog says why it can't be.</returns>
    public Task TryFeedCat()
    {
        // CanFeed writes into it what is missing, and the branches below read it.
        var result = new RequirementResult();
        if (_cat.Level.CanFeed(result))
        {
            FeedCat(_feedButton.Object);
            return Task.CompletedTask;
        }
        // If the requirements are met, only the price can have failed. Otherwise a requirement
        // comes first, and the price isn't looked at. A helper that has no dialog returns null,
        // which leads to the error text.
        return (result.IsRequirementsSuccess ? OfferWhatIsShort(result) : SuggestTrainingGround(result))
            ?? FlyingTextPopup.DoOpenPopup(result.GetErrorText());
    }

    /// <param name="sender">The reward flies from here.</param>
    public void FeedCat(SceneObject sender)
    {
        // No result means that the cat wasn't fed, so nothing is reported and no reward flies.
        if (GameManager.Instance.StateProcessor.Update(new Level.Upgrade(_cat)) is not { } meal) return;
        // Read after the update, so this is the level that the meal has led to.
        AnalyticsHub.Instance?.TrackCatLevelUp(_cat.Data.Name, _cat.Level.Value);
        AnalyticsTracker.TrackCatLevelUp(_cat);
        HudPanel.AddFlyingItems(meal.Reward, sender);
        Popup.HandleCatFeed();
    }

    private Task? OfferWhatIsShort(RequirementResult result)
    {
        // Takes only the first cost that isn't covered. If coins and a token are both short, and
        // coins come first in the price, the coin dialog opens. It gets TryFeedCat as a callback,
        // and that checks everything again and can then offer the token.
        var missing = result.Price?.FirstOrDefault(cost => !Town.Inventory.ContainsItemAmount(cost));
        // With nothing missing, or an item of another category, the result is null and the caller
        // shows the error text.
        return missing?.Item?.ItemCategory switch
        {
            ItemCategory.Currency => NotEnoughResourcesPopup.TryOpen(new([missing], TryFeedCat, Popup.CloseForGood), force: false),
            ItemCategory.Things => FindItemPopup.TryOpen(missing.Item),
            ItemCategory.Token => BuyTokenPopup.TryOpen(missing, TryFeedCat),
            _ => null,
        };
    }

    private Task<SuggestUpgradeBuildingPopup>? SuggestTrainingGround(RequirementResult result)
    {
        // Looks for an unmet need that a training ground can answer, whatever other requirements
        // are in the list.
        var needsTraining = result.GetRequirements()
            .Exists(info => info.Requirement is HaveBuildingRequirement { BuildingModel.ItemCategory: ItemCategory.TrainingGround });
        // Without such a need, or without a training ground in the town, there is nothing to
        // suggest.
        if (!needsTraining || Town.Buildings.TrainingGround is not { } ground) return null;
        // Ruins have to be restored before they can be upgraded, so the texts differ.
        var (description, accept) = ground.State.IsRuins
            ? ("ui.mb.t.restore.trainingground", "ui.mb.b.restore")
            : ("ui.mb.t.upgrade.trainingground", "ui.mb.b.upgrade");
        return SuggestUpgradeBuildingPopup.TryOpen(new(Popup.CloseForGood)
        {
            Building = ground,
            Item = ground.Item,
            Header = TextParams.Format(ground.Item.TitleID),
            Description = TextParams.Format(description, "id_cat", _cat.Data.TitleID),
            Accept = TextParams.Format(accept),
        });
    }
}
