/*
 * Samples of the HUD and of popups around it: leaving the game, information and a new level. The
 * nested classes are private, which doesn't hide them, because PopupSample.FindAll looks through
 * all types of the assembly.
 */
using Game.Managers;
using Game.UI.Main;
using Shared.Assets;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;

namespace Moxa.Content.Pictures.Samples;

internal static class HudSamples
{
    private static ItemArray Gift => [GameManager.GameArea.CurrentCoins.Select(120), GameManager.GameArea.CurrentFoods.Select(35)];

    /// <summary>Does nothing: the HUD is always open.</summary>
    [Sample<HudPanel>]
    private static Task Default() => Task.CompletedTask;

    /// <summary>Shows the HUD in the last hour of an event, when the text of the remaining time is longest.</summary>
    [Sample<HudPanel>(NeedsOwnTown = true)]
    private static async Task Event()
    {
        await HuntSamples.Event.Begin();
        // Read after Begin, because only then does the time belong to the event that has just
        // begun.
        var left = GameManager.GameArea.ThEventManager.RemainingTime;
        // Skips all but the last hour: with 49 hours left, it advances 48. PopupShot starts its
        // server with debug commands allowed, which this needs.
        GameManager.Instance.StateProcessor.Update(new DebugAdvanceTime(left - TimeSpan.FromHours(1)));
    }

    private static class Exit
    {
        [Sample<ExitPopup>]
        private static async Task Default() => await ExitPopup.TryOpen(force: true);
    }

    private static class Info
    {
        private static BuildingItem Model => GameManager.GameArea.Config.Buildings[0];

        [Sample<InfoPopup>]
        private static async Task Default() => await InfoPopup.TryOpen(Model.Icon, TextParams.Format(Model.DescriptionID));
    }

    private static class LevelUp
    {
        [Sample<LevelUpPopup>]
        private static Task Default() => LevelUpPopup.TryOpen(Gift);
    }
}
