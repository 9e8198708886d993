using Game.Managers;
using Game.UI.Bubbles;
using Game.UI.TreasureHunting;
using Game.Utility;
using Moxa.Engine;
using Shared.Assets;
using Shared.Requirements;

namespace Game.Gameboard;

/// <summary>The entrance of the dungeon. It is lit while there is enough energy to go in.</summary>
public sealed class DungeonObject : InteractionBase, IInteractablePointsProvider
{
    /// <summary>The expansion on which the entrance stands.</summary>
    private const int ExpansionId = 3;

    [SceneField] private List<InteractableObjectPoint> _interactablePoints = [];
    [SceneField] private SceneObject _unlitModel = null!;
    [SceneField] private SceneObject _litModel = null!;

    private Task _briefing = Task.CompletedTask;

    public IReadOnlyList<InteractableObjectPoint> InteractablePoints => _interactablePoints;
    public bool IsLit => _litModel.ActiveSelf;
    public static bool IsInTheDark => GameManager.GameArea.ExpansionManager.GetExpansionById(ExpansionId) is not { IsUnlocked: true };

    protected override bool OnClick()
    {
        // This click places a building. A briefing would be queued, and open afterwards.
        if (GameManager.Instance.GameAreaObject.EditableBuilding is not null) return true;
        var area = GameManager.GameArea;
        if (IsInTheDark) FlyingTextPopup.OpenPopup(TextParams.Format("ui.binfo.unlock"));
        else if (area.ThDungeon.IsActivated) OpenBriefing();
        else if (area.ThDungeon.Config.UnlockRequirement is HaveBuildingRequirement needed) FlyingTextPopup.OpenPopup(Describe(needed));
        return true;
    }

    protected override void OnFrame(float seconds)
    {
        base.OnFrame(seconds);
        if (GameManager.Instance is null || GameManager.GameArea.ThDungeon is not { IsActivated: true } dungeon) return;
        if (dungeon.IsEnergyEnough == IsLit) return;
        _litModel.SetActive(dungeon.IsEnergyEnough);
        _unlitModel.SetActive(!dungeon.IsEnergyEnough);
    }

    /// <summary>Opens the briefing, unless an earlier click is already opening it.</summary>
    private void OpenBriefing()
    {
        if (_briefing.IsCompleted) _briefing = DungeonBriefingPopup.TryOpen(force: false).HandleErrors();
    }

    private static TextParams Describe(HaveBuildingRequirement needed) =>
        TextParams.Format("dungeon.unlock", "id_building", needed.BuildingModel.TitleID, "value", $"{needed.BuildingLevel}");
}
