/*
 * Offers the adventurer cats as cards, next to the panel of the chosen kind of game. TryOpen
 * stores the manager and opens the popup. OnOpen then hands the manager to both panels and lets
 * the visible one supply the backdrop, the recommendations and the handler for a chosen cat. A
 * click on a team slot is passed to the card of the same cat, so the cards handle both kinds of
 * click.
 */
using Game.Localization;
using Game.Managers;
using Game.UI.Common;
using Game.UI.Main;
using Game.UI.Shop;
using Game.UI.TreasureHunting.SelectTeam;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.GameArea.Cats;
using Shared.TreasureHunting.Boards;

namespace Game.UI.TreasureHunting;

/// <summary>The player picks the cats for a hunt or a dungeon run. Each of the two has a panel of its own.</summary>
[Popup(nameof(ThSelectTeamPopup), PopupPriority.Common, blockedByTutorial: false, nameof(ThEnergyPopup), nameof(BuyPremiumPopup))]
public sealed class ThSelectTeamPopup : Popup
{
    [SceneField] private LText _header = null!;
    [SceneField] private Image _backdropImage = null!;
    [SceneField] private ItemsScrollView _chooseCatsView = null!;
    [SceneField] private GenericGameView _genericView = null!;
    [SceneField] private DungeonGameView _dungeonView = null!;

    private IThManager _manager = null!;
    private IReadOnlyList<ChooseCatView> _cards = [];

    public static async Task<ThSelectTeamPopup> TryOpen(IThManager manager, bool force)
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThSelectTeamPopup>(UIManager.Layers.Ui, force);
        // Has to be set before Open, because OnOpen reads the map and sets up both panels from it.
        popup._manager = manager;
        popup.Open();
        return popup;
    }

    public override void DebugOpen()
    {
        _manager = GameManager.GameArea.TreasureHunting;
        Open();
        // Leaves one place of the group free: with a GroupSize of 4, the first three cards are
        // clicked. The cards exist only after Open.
        foreach (var card in _cards.Take(_manager.WaveConfig.GroupSize - 1)) card.HandleClick();
    }

    /// <summary>Works like a click on the card of the slot's cat.</summary>
    public void HandleSlotClick(TeamSlotView slot) => _cards.FirstOrDefault(card => card.CatContent == slot.Content)?.HandleClick();

    protected override void OnOpen(bool isReopening)
    {
        _genericView.Setup(_manager);
        _dungeonView.Setup(_manager);
        // Visibility is read after both panels have received the manager. The dungeon panel is
        // taken whenever the generic one isn't visible, without a check of its own.
        GameView gameView = _genericView.IsVisible ? _genericView : _dungeonView;
        _header.ChangeTextId(_manager.Map.Title.Key);
        _backdropImage.Sprite = gameView.Backdrop;

        var cats = GameManager.GameArea.Cats.Where(cat => !cat.IsHidden && cat.Data.ClassModel.Type == CatClassType.Adventurer);
        var contents = cats.GetCatStatusInfo().Select(cat =>
            new ChooseCatView.Content(cat, gameView.IsCatRecommended(cat.Model!), gameView.IsCatEnergyVisible, gameView.HandleChooseCat));
        // Spreading the query into a list runs it here, once. If no cat qualifies, there are no
        // cards, and HandleSlotClick does nothing.
        _cards = _chooseCatsView.Setup<ChooseCatView.Content, ChooseCatView>([.. contents]);
    }

    protected override void OnDisabled() => HudPanel.HideTooltips();
}
