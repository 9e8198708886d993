using Game.Gameboard;
using Game.Managers;
using Game.UI.Main;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.TreasureHunting;

namespace Game.UI.TreasureHunting;

/// <summary>The HUD's button for the next hunt, with the number of that hunt.</summary>
public sealed class ThButton : FeatureButton
{
    [SceneField] private Label _gamesCounter = null!;

    /// <summary>Takes the camera to the portal and opens the briefing there.</summary>
    public static async Task OpenBriefingAtPortal()
    {
        if (GameManager.GameArea.Buildings.ThPortal.GetObject() is { } portal) await MoveCameraTo(portal.Transform.Position);
        await ThBriefingPopup.TryOpen(force: true);
    }

    protected override Task OpenScreen() => OpenBriefingAtPortal();

    protected override void OnStarted()
    {
        ListenTo<TreasureHuntingManager.FinishGame>(_ => UpdateCounter());
        UpdateCounter();
    }

    private void UpdateCounter() => _gamesCounter.Text = $"{GameManager.GameArea.TreasureHunting.GamesPlayed + 1}";
}
