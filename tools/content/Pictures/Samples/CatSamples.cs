/*
 * Samples of the popups about cats, their houses and their collections. Most are filled from the
 * first cat of the played town, so that town must have a cat, and that cat a house. The others
 * take a cat from the configuration or a collection from the museum.
 */
using Game.Managers;
using Game.UI;
using Game.UI.CatsUi;
using Game.UI.Common;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;

namespace Moxa.Content.Pictures.Samples;

internal static class CatSamples
{
    private static GameAreaState Town => GameManager.GameArea;
    /// <summary>
    /// Read anew at each use, and fails if no cat lives in the town.
    /// </summary>
    private static Cat FirstCat => Town.Cats[0];

    /// <summary>
    /// TryToOpen is not awaited, so the finished task doesn't mean that the card is open yet.
    /// </summary>
    private static Task ShowCard(Cat cat)
    {
        CatViewPopup.TryToOpen(cat.Data.GetCatStatusInfo());
        return Task.CompletedTask;
    }

    internal static class Card
    {
        [Sample<CatViewPopup>]
        private static Task Default() => ShowCard(FirstCat);

        /// <summary>
        /// Throws if no urban cat has moved into the town, so the sample depends on the number of
        /// played days.
        /// </summary>
        [Sample<CatViewPopup>]
        private static Task Urban() => ShowCard(Town.Cats.First(cat => cat.Data.ClassModel.Type == CatClassType.Urban));
    }

    internal static class Tokens
    {
        [Sample<TokenPopup>]
        private static Task Default()
        {
            TokenPopup.TryOpen([FirstCat.Data.Purchase]);
            return Task.CompletedTask;
        }
    }

    internal static class LockedCat
    {
        /// <summary>
        /// Takes the last but one cat of the configuration, not of the town: index 18 of 20. The
        /// cat need not live in the town.
        /// </summary>
        [Sample<CatopediaLockCatPopup>]
        private static async Task Default() => await CatopediaLockCatPopup.TryOpen(new(null, Town.Config.Cats[^2], 4, hasOffer: false));
    }

    internal static class House
    {
        [Sample<CatHousePopup>]
        private static async Task Default() => await CatHousePopup.TryOpen(FirstCat.House!);
    }

    internal static class HouseCollection
    {
        [Sample<CatHouseCollectionPopup>]
        private static async Task Default() =>
            (await GameManager.Instance.UI.AddPopup<CatHouseCollectionPopup>(UIManager.Layers.Ui)).Open(FirstCat.House!);
    }

    internal static class FindItem
    {
        [Sample<FindItemPopup>]
        private static async Task Default() => await FindItemPopup.TryOpen(FirstCat.Data.Purchase.Item!);
    }

    internal static class Poster
    {
        /// <summary>
        /// Shows the second collection, so the town needs a museum with at least two.
        /// </summary>
        [Sample<MuseumCollectionPopup>]
        private static async Task Default() =>
            await MuseumCollectionPopup.TryOpen(Town.Buildings.Museum!.GetSpecialization<SpecializationMuseum>()!.Collections[1]);
    }

    internal static class Reaction
    {
        [Sample<CatReaction>]
        private static async Task Default() => await CatReaction.Open(BubbleSamples.Target, happy: true, new TextId("mg.CatSamedi._3"));
    }
}
