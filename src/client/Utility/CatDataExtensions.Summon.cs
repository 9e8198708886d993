using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.Dialogs;
using Game.UI.Shop;
using Shared.Assets;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.Requirements;

namespace Game.Utility;

public static partial class CatDataExtensions
{
    /// <summary>The reasons why the cat can't be summoned.</summary>
    /// <param name="handleAccept">Runs when the player is led to another screen.</param>
    /// <param name="showPopups">Whether to check for a free bed, too, and to show the player the first reason.</param>
    public static RequirementResult CheckReadyForSummon(this CatData catModel, Func<Task>? handleAccept, bool showPopups)
    {
        var (gameArea, result) = (GameManager.GameArea, new RequirementResult());
        gameArea.CheckRequirements(catModel.Requirements, new ItemArray(catModel.Purchase), result);
        if (!showPopups) return result;
        if (!result.IsRequirementsSuccess) FlyingTextPopup.OpenPopup(result.GetErrorText());
        else if (!result.CanPurchase && gameArea.OffersManager.GetOffer(catModel) is { } offer)
        {
            handleAccept?.Invoke().HandleErrors();
            _ = ShopPopup.TryOpen(ShopPopup.Page.Offers, offer, force: false).HandleErrors();
        }
        else if (!catModel.CheckHouseForSummon(handleAccept)) result.AddMessage(TextParams.Format("Not enough space"));
        return result;
    }

    public static bool HasFreeBed(this CatData catModel) =>
        GameManager.GameArea.Buildings.GetHouseForCat(catModel)?.Specialization is SpecializationCatHouse { HasFreeSpace: true };

    /// <summary>Whether the cat's house has a free bed. If not, the player is shown what to do about it.</summary>
    public static bool CheckHouseForSummon(this CatData catModel, Func<Task>? handleAccept)
    {
        if (catModel.HasFreeBed()) return true;
        PopupExtension.OpenUpgradeCatHousePopup(catModel, handleAccept).HandleErrors();
        return false;
    }
}
