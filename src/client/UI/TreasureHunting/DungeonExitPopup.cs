using Game.Assets;
using Game.Localization;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Common;
using Game.UI.Dialogs;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>
/// Asks whether the player wants to leave a dungeon room: for the next room if the door has been found, or else for the town.
/// </summary>
[Popup(nameof(DungeonExitPopup))]
public sealed class DungeonExitPopup : Popup
{
    [SceneField] private LText _headerLabel = null!;
    [SceneField] private LText _descriptionLabel = null!;
    [SceneField] private Image _headerImage = null!;
    [SceneField] private SceneObject _gatheredView = null!;
    [SceneField] private ItemsScrollView _gatheredItems = null!;
    [SceneField] private LText _noRoom = null!;
    [SceneField] private SceneObject _chestsView = null!;
    [SceneField] private ItemsScrollView _chestItems = null!;
    [SceneField] private ControlLook _yellowButton = null!;
    [SceneField] private ControlLook _greenButton = null!;

    /// <summary>Whether the door had been found when the popup opened, as its texts say.</summary>
    private bool _isFound;

    private static TreasureHuntingGame Manager => GameManager.Instance.TreasureHuntingGame;

    public static async Task<DungeonExitPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<DungeonExitPopup>(UIManager.Layers.Treasure);
        popup.Open();
        return popup;
    }

    /// <summary>If the door hasn't been found, the team goes home. Otherwise the player stays in the room.</summary>
    public async Task HandleYellowButton()
    {
        if (IsClosing) return;
        await Close();
        if (!_isFound) Manager.FinishGame();
    }

    /// <summary>If the door has been found, the team goes on to the next room. Otherwise the player stays in this one.</summary>
    public async Task HandleGreenButton()
    {
        if (IsClosing) return;
        await Close();
        if (!_isFound) return;
        Manager.DataProvider.RunNextDungeon = true;
        Manager.FinishGame();
    }

    protected override void OnOpen(bool isReopening)
    {
        var targets = Manager.ThTargets;
        _isFound = targets.Collected;
        _headerLabel.ChangeTextId(_isFound ? "dungeon.exitPortal.name" : "dungeon.exitNoPortal.name");
        _descriptionLabel.ChangeTextId(_isFound ? "dungeon.exitPortal.descr" : "dungeon.exitNoPortal.descr");
        _headerImage.Material = UiSettings.GetGrayscaleMaterial(!_isFound);

        ShowGathered();
        var chests = targets.Targets.Where(target => !target.IsRequired && !target.Collected);
        ShowItems(_chestsView, _chestItems, chests.Select(chest => new ItemAmount(chest.Item, chest.Count - chest.Found)));

        _yellowButton.Object.SetActive(!targets.AllCollected);
        _yellowButton.Label!.Say(new(_isFound ? "dungeon.button.Collect" : "dungeon.button.Leave"));
        _greenButton.Label!.Say(new(_isFound ? "dungeon.button.Next" : "dungeon.button.Collect"));
    }

    // The team may still be digging, and a skill or a booster may still be opening tiles.
    protected override void OnFrameUpdate()
    {
        // The game asks again, with the other question, when the player has seen the door.
        if (IsOpened && _isFound != Manager.ThTargets.Collected) SimpleClose();
        else if (Manager.Backpack.IsDirty()) ShowGathered();
    }

    private void ShowGathered()
    {
        ShowItems(_gatheredView, _gatheredItems, Manager.GetCarriedItems());
        _noRoom.WarnOfFullStorage(Manager.GetCarriedItems());
    }

    private static void ShowItems(SceneObject block, ItemsScrollView list, IEnumerable<ItemAmount> items)
    {
        var contents = items.Select(item => new ResourceView.Content(item)).ToList();
        block.SetActive(contents.Count > 0);
        list.Setup<ResourceView.Content, ResourceView>(contents);
    }
}
