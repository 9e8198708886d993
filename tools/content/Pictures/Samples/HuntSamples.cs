/*
 * Opens popups of the treasure hunt, and also an advertisement and a film, in states that are
 * worth a picture. Samples that need a board fill the game's one TreasureHuntingGame through
 * LoadBoard before their popup opens: OnBoard does this for most of them, and Show does it for the
 * HUD. The samples of the weekly event first call Begin, which moves the town's time forward and
 * waits until the event runs. The others open their popup straight from the state or the config of
 * the town.
 */
using Game.Ads;
using Game.Assets;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI;
using Game.UI.Events;
using Game.UI.TreasureHunting;
using Game.UI.TreasureHunting.ThHud;
using Shared.Assets;
using Shared.GameArea;
using Shared.GameArea.Commands;

namespace Moxa.Content.Pictures.Samples;

internal static class HuntSamples
{
    private static GameAreaState Area => GameManager.GameArea;

    /// <summary>Loads the next board into the controller without a team, so that no game starts.</summary>
    private static void LoadBoard(ThGameMode mode)
    {
        // The data provider must be set first, because the backpack and the abilities are reset
        // from it below.
        var game = GameManager.Instance.TreasureHuntingGame;
        // Only the Dungeon mode takes its map from ThDungeon; any other mode gets the map of the
        // normal hunt.
        game.DataProvider.Set(mode, mode == ThGameMode.Dungeon ? Area.ThDungeon.Map : Area.TreasureHunting.Map, []);
        // With 74 of 106 the energy is about 70 percent, so it is neither full nor empty in the
        // picture.
        game.Energy.Reset(energy: 74, maxEnergy: 106);
        game.ThTargets.Reset();
        game.Backpack.Reset(game.DataProvider);
        game.Abilities.Reset(game.DataProvider);
    }

    /// <summary>
    /// Takes a function instead of a task, because a task would already have begun to open the
    /// popup before LoadBoard had run.
    /// </summary>
    private static Task OnBoard(ThGameMode mode, Func<Task> open)
    {
        LoadBoard(mode);
        return open();
    }

    internal static class Hud
    {
        [Sample<ThHudPopup>]
        private static Task Default() => Show(ThGameMode.Generic);

        [Sample<ThHudPopup>]
        private static Task Dungeon() => Show(ThGameMode.Dungeon);

        /// <summary>
        /// Waits until the HUD is open and has its message, then starts the animation and returns
        /// without waiting for its end.
        /// </summary>
        [Sample<ThHudPopup>]
        private static async Task GoalMet() => (await Show(ThGameMode.Generic)).StartExitAnimation();

        private static async Task<ThHudPopup> Show(ThGameMode mode)
        {
            LoadBoard(mode);
            var hud = await ThHudPopup.TryOpen();
            // This has to follow TryOpen, because the panel is looked up among the children of the
            // opened HUD.
            hud.Object.InChildren<FlyingInfoPanel>()!.AddInfo(null, TextParams.Format("th.feedback.unreachable"));
            return hud;
        }
    }

    internal static class DungeonExit
    {
        [Sample<DungeonExitPopup>]
        private static Task Default() => OnBoard(ThGameMode.Dungeon, DungeonExitPopup.TryOpen);
    }

    internal static class Win
    {
        [Sample<ThWinPopup>]
        private static Task Default() => OnBoard(ThGameMode.Generic, ThWinPopup.TryOpen);
    }

    internal static class Goal
    {
        [Sample<ThGoalPopup>]
        private static Task Default() => OnBoard(ThGameMode.Generic, ThGoalPopup.TryOpen);
    }

    internal static class Discard
    {
        [Sample<ThDiscardPopup>]
        private static Task Default() => OnBoard(ThGameMode.Generic, ThDiscardPopup.TryOpen);
    }

    internal static class AdvQuery
    {
        [Sample<ThAdvQueryPopup>]
        private static Task Default() => OnBoard(ThGameMode.Generic, ThAdvQueryPopup.TryOpen);
    }

    internal static class AdvCongrat
    {
        [Sample<ThAdvCongratPopup>]
        private static Task Default() => OnBoard(ThGameMode.Generic, ThAdvCongratPopup.TryOpen);

        /// <summary>Shows the popup when the storages have no room for all the coins.</summary>
        [Sample<ThAdvCongratPopup>(NeedsOwnTown = true)]
        private static Task NearlyFull()
        {
            var coins = Area.CurrentCoins;
            // Fills the storages up to 7 coins below their limit. With a limit of 1000 and 400
            // coins, room is 600, so 593 are added and 993 are there when the popup opens.
            var room = Area.Inventory.GetLimit(coins.Item!) - coins.Amount;
            GameManager.Instance.StateProcessor.Update(new AdminAddItems(coins.Select(room - 7)));
            return Default();
        }
    }

    internal static class RequiredEnergy
    {
        [Sample<RequiredEnergyPopup>]
        private static Task Default() => PopupSample.DebugOpen(typeof(RequiredEnergyPopup));
    }

    internal static class Variants
    {
        [Sample<ThSelectTeamPopup>]
        private static async Task Dungeon() => await ThSelectTeamPopup.TryOpen(Area.ThDungeon, force: true);

        [Sample<DungeonInfoPopup>]
        private static async Task Finish() => await DungeonInfoPopup.TryOpenForFinish();

        [Sample<ThEnergyPopup>]
        private static async Task LampOil() => await ThEnergyPopup.TryOpen(ThEnergyPopup.Mode.DungeonSelectTeam);
    }

    internal static class Event
    {
        [Sample<ThEventPopup>(NeedsOwnTown = true)]
        private static Task Default() => Show(isJustStarted: false);

        [Sample<ThEventPopup>(NeedsOwnTown = true)]
        private static Task Info() => Show(isJustStarted: true);

        /// <summary>
        /// Returns once two things hold in the same round: MakeRoom succeeds and the event has
        /// started. MakeRoom is therefore called again in each round, also after the start. The
        /// delay runs on the clock of the game's world, so the waiting only goes on while that
        /// clock does.
        /// </summary>
        internal static async Task Begin()
        {
            var game = GameManager.Instance;
            // Saturday is 6 and Sunday is 0 in DayOfWeek, so a Wednesday (3) moves on by 3 days, a
            // Sunday by 6 and a Saturday by none. If the event is already running, the time stays
            // as it is, because a jump could pass its end.
            if (!Area.ThEventManager.IsEventStarted)
                game.StateProcessor.Update(new DebugAdvanceTime(TimeSpan.FromDays(DayOfWeek.Saturday - Area.CurrentTime.DayOfWeek)));
            // The HUD shows the event by itself when it begins.
            while (!PopupSample.MakeRoom() || !Area.ThEventManager.IsEventStarted)
                await Task.Delay(TimeSpan.FromSeconds(0.05), game.World.Clock);
        }

        private static async Task Show(bool isJustStarted)
        {
            await Begin();
            await ThEventPopup.TryOpen(isJustStarted, force: true);
        }
    }

    internal static class Offer
    {
        [Sample<AdvertisementPopup>]
        private static async Task Default()
        {
            // The offer is put together by hand from the first ads entry and the first cat of the
            // config, so each of these lists needs at least one entry. The schedule gets an ads
            // manager of its own, while the booker is the one of the running game.
            var config = Area.Config.AdsConfigs[0];
            var schedule = new Scheduler([], config.Placement, new AdsManager(new StandInAdsService()), TimeProvider.System);
            var speaker = Area.Config.Cats[0].Icon.Load();
            await AdvertisementPopup.Open(new(new(config.Reward, schedule), GameManager.Instance.AdsBooker, speaker, null), force: true);
        }
    }

    internal static class Film
    {
        [Sample<FilmPopup>]
        private static async Task Default() => (await UIManager.Layers.Overlay.GetPopup<FilmPopup>()).Open();
    }
}
