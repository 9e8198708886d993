/*
 * Builds the contents that cat screens show, from cats or from models, by looking up tokens,
 * offers and the summoned cat in the game area. The list versions return a new, sorted list.
 */
using Game.Managers;
using Shared.GameArea;
using Shared.GameArea.Cats;

namespace Game.UI.Common;

public static class CatStatusExtension
{
    /// <summary>
    /// The offer isn't looked up, because an existing cat counts as summoned either way.
    /// </summary>
    public static List<CatStatus.Content> GetCatStatusInfo(this IEnumerable<Cat> cats, IComparer<CatStatus.Content>? comparer = null) =>
        Sorted(cats.Select(cat => new CatStatus.Content(cat, cat.Data, Tokens(cat.Data), hasOffer: false)), comparer);

    public static List<CatStatus.Content> GetCatStatusInfo(
        this IEnumerable<CatData> models, IComparer<CatStatus.Content>? comparer = null) =>
        Sorted(models.Select(GetCatStatusInfo), comparer);

    public static CatStatus.Content GetCatStatusInfo(this CatData model) =>
        new(GameManager.GameArea.GetCat(model), model, Tokens(model), GameManager.GameArea.OffersManager.HasOffer(model));

    private static long Tokens(CatData model) => GameManager.GameArea.Inventory.GetItemAmount(model.Purchase.Item!).Amount;

    /// <summary>
    /// Without a comparer the default order applies. Order is stable, so ties keep their incoming
    /// order.
    /// </summary>
    private static List<CatStatus.Content> Sorted(IEnumerable<CatStatus.Content> contents, IComparer<CatStatus.Content>? comparer) =>
        [.. contents.Order(comparer ?? CatStatusContentComparer.DefaultComparer)];
}
