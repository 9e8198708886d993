using Game.Managers;
using Game.UI.Main;

namespace Game.UI.TreasureHunting;

/// <summary>The HUD's button for the dungeon. Moves the camera to the entrance, and then opens the briefing.</summary>
public sealed class DungeonButton : FeatureButton
{
    protected override bool CanOpen => GameManager.GameArea.IsDungeonAvailable;

    protected override async Task OpenScreen()
    {
        await MoveCameraTo(GameManager.Instance.GameAreaObject.Dungeon.Transform.Position);
        await DungeonBriefingPopup.TryOpen(force: true);
    }
}
