/*
 * Fills its labels from a manager's debug info when the panel is enabled, and again after each
 * update of the area's logic.
 */
using Game.Managers;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.TreasureHunting.Boards;

namespace Game.UI.TreasureHunting.ThHud;

/// <summary>Tells a developer which level, wave, obstacles and targets the board was made from.</summary>
public sealed class ThDebugPanel : UiComponent
{
    [SceneField] private Label _level = null!;
    [SceneField] private Label _wave = null!;
    [SceneField] private Label _mod = null!;
    [SceneField] private Label _modd = null!;
    [SceneField] private Label _target = null!;
    [SceneField] private Label _targetd = null!;

    protected override void OnEnabled()
    {
        var area = GameManager.GameArea;
        // The local variable makes both delegates use the same area, so the handler is removed
        // from the object to which it was added.
        Listen(() => area.LogicUpdated += Refresh, () => area.LogicUpdated -= Refresh);
        Refresh();
    }

    private void Refresh()
    {
        var area = GameManager.GameArea;
        // The dungeon is the fallback whenever no hunt is started, without a check that a dungeon
        // run is going on.
        IThManager manager = area.TreasureHunting.IsGameStarted ? area.TreasureHunting : area.ThDungeon;
        (_level.Text, _wave.Text, _mod.Text, _modd.Text, _target.Text, _targetd.Text) = manager.GetDebugInfo();
    }
}
