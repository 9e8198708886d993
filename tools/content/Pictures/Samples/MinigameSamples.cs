/*
 * Shows the search popup and the warehouse popup for a cat that has no minigame yet. Default,
 * Friend and Building only build the popup's content with MinigameFactory and pass it to Open,
 * while Played changes the state of the town and starts a real session.
 */
using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.Managers;
using Game.UI.Minigames;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;

namespace Moxa.Content.Pictures.Samples;

internal static class MinigameSamples
{
    /// <summary>
    /// Searches anew at each read, so the result can change once a cat has got a minigame. Throws
    /// if all cats have one.
    /// </summary>
    private static CatObject Cat => GameManager.Instance.GameAreaObject.Cats.First(cat => cat.Unit.CurrentMinigame is null);
    private static Item Thing => GameManager.GameArea.Config.Items.First(item => item.Name == "ThingSock");

    internal static class Search
    {
        [Sample<MinigameSearchPopup>]
        private static Task Default() => Open(MinigameFactory.CreateHogContent(Thing, 5, Cat.Unit.Data.Name));

        [Sample<MinigameSearchPopup>]
        private static Task Friend() => Open(MinigameFactory.SelectGuidanceCatTarget(Cat, level: 1)!.PopupContent);

        [Sample<MinigameSearchPopup>]
        private static Task Building() => Open(MinigameFactory.SelectGuidanceBuildingTarget(Cat, difficulty: 0)!.PopupContent);

        /// <summary>Starts a real search, with the lost items in the town.</summary>
        [Sample<MinigameSearchPopup>(NeedsOwnTown = true)]
        private static async Task Played()
        {
            // Close other popups first: the town may have reached a new level.
            while (!PopupSample.MakeRoom()) await Task.Delay(TimeSpan.FromSeconds(0.05), GameManager.Instance.World.Clock);
            // Kept in a variable, because after the start below the property would skip this cat
            // and return another one.
            var cat = Cat;
            var game = cat.Unit.Data.Minigames.First(entry => entry.Minigame is MinigameDataHog).Minigame;
            // The state must know the minigame before the cat's object enables it, and the session
            // has to exist by the time it is enabled.
            GameManager.Instance.StateProcessor.Update(new Minigame.Start(cat.Unit, game));
            cat.MinigameObject.TryEnableMinigame();
            cat.MinigameObject.Session!.Enable();
        }

        /// <summary>
        /// Puts the data of a free cat into a copy of the content, whichever cat the factory has
        /// chosen.
        /// </summary>
        private static async Task Open(MinigameSearchPopup.Content content) =>
            await MinigameSearchPopup.TryOpen(content with { CatData = Cat.Unit.Data }, force: true);
    }

    internal static class Pick
    {
        [Sample<PickWarehousePopup>]
        private static Task Default() => PickWarehousePopup.TryOpen(Cat, new(Thing, 1), force: true);
    }
}
