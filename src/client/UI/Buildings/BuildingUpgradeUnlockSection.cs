/*
 * Fills a scroll list with the unlocks of a building's coming level, and returns without calling
 * Show if there are none.
 */
using System.Numerics;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Buildings;

namespace Game.UI.Buildings;

/// <summary>Lists what the next level unlocks.</summary>
public sealed class BuildingUpgradeUnlockSection : UiPanel<BuildingUpgradePopup>
{
    [SceneField] private ScrollRect _scroll = null!;
    [SceneField] private UnlockItem _unlockTemplate = null!;

    public void Setup(Building building)
    {
        var state = building.State;
        // During the first construction the coming level is still CurrentUpgrade; otherwise
        // NextUpgrade is needed and must exist.
        var unlocks = building.GameArea.Config.GetUnlocks(state.IsUnderInitialConstruction ? state.CurrentUpgrade : state.NextUpgrade!);
        if (unlocks.Count == 0) return;
        Show();
        _scroll.Content.SetupItems(unlocks, _unlockTemplate);
        _scroll.Content.AnchoredPosition = Vector2.Zero;
    }
}
