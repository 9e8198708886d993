/*
 * Fills the dungeon's side of the team screen and keeps it current while it is shown. Setup
 * accepts any manager but hides the panel unless it is a ThDungeonManager, and the base class
 * handles the team's slots. Refresh redraws energy and token after Setup, after a RestoreEnergy
 * message, or when OnFrame sees a countdown start over. It leaves the chosen cats alone, whereas
 * Setup empties the slots.
 */
using Game.Localization;
using Game.UI.Common;
using Game.UI.Main;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.GameArea.Items;
using Shared.GameArea.Rewards;
using Shared.Platform.Messages;
using Shared.TreasureHunting;
using Shared.TreasureHunting.Boards;
using Shared.TreasureHunting.Models.Dungeon;

namespace Game.UI.TreasureHunting.SelectTeam;

/// <summary>The panel for the dungeon: its own energy, the cat of the week, and what its chests may hold.</summary>
public sealed class DungeonGameView : GameView, ITypedMessageListener<ThDungeonManager.RestoreEnergy>
{
    [SceneField] private EnergyView _energyView = null!;
    [SceneField] private SceneObject _restoreEnergyButton = null!;
    [SceneField] private LText _nextRechargeLabel = null!;
    [SceneField] private ItemsScrollView _chestsView = null!;
    [SceneField] private Sprite _thingsSprite = null!;
    [SceneField] private ResourceView _catOfWeek = null!;
    [SceneField] private Label _catOfWeekTimer = null!;
    [SceneField] private ButtonWithItemsView _startButtonView = null!;
    [SceneField] private Sprite _energySprite = null!;

    /// <summary>
    /// Null while the screen is set up for another kind of game. Refresh and OnFrame then do
    /// nothing, but the click handlers rely on a value.
    /// </summary>
    private ThDungeonManager? _dungeonManager;

    /// <summary>
    /// The remaining seconds that the timers show. Their texts are only built again when one of these numbers has changed.
    /// </summary>
    private (long Recharge, long Token) _shownSeconds;

    public override bool IsCatEnergyVisible => false;

    public override void Setup(IThManager manager)
    {
        _dungeonManager = manager as ThDungeonManager;
        // Set before the early return, so that the panel also disappears when the manager is of
        // another kind.
        IsVisible = _dungeonManager is not null;
        if (_dungeonManager is not { GameArea: var area } dungeon) return;
        base.Setup(manager);
        // The listener is handed over together with its removal, so the two must name the same
        // dispatcher.
        Listen(() => area.Dispatcher.AddListener(this), () => area.Dispatcher.RemoveListener(this));

        var chests = area.Config.Items.OfType<DungeonChestModel>().Select(chest => new ResourceView.Content(chest));
        _chestsView.Setup<ResourceView.Content, ResourceView>([.. chests]);
        _startButtonView.Setup(new ButtonWithItemsView.Content()
            .SetLabelAsTextId("th.start.button.start").SetImage(_energySprite).SetAmount($"{dungeon.Config.StartCostEnergy}"));
        Refresh();
    }

    public override void Refresh()
    {
        if (_dungeonManager is not { } dungeon) return;
        _energyView.Setup(new EnergyView.Content().SetEnergy(dungeon.Energy, dungeon.Config.Energy));
        _restoreEnergyButton.SetActive(dungeon.CanRestoreEnergy);
        // Without a current token, the previous picture stays.
        if (dungeon.CurrentToken is { } token) _catOfWeek.Setup(new ResourceView.Content(token));
        // At full energy there is no recharge to wait for, so the label is hidden.
        _nextRechargeLabel.Object.SetActive(dungeon.Energy < dungeon.Config.Energy);
        ShowTimes(dungeon);
    }

    public override bool IsCatRecommended(CatData model) => false;

    public void HandleMessage(ThDungeonManager.RestoreEnergy message) => Refresh();

    /// <summary>
    /// With enough energy, the base class closes the screen and sends the command with the chosen
    /// cats, or does nothing if no cat is chosen. Otherwise the click offers more energy, even with
    /// an empty team.
    /// </summary>
    public Task HandleGameStart() =>
        _dungeonManager!.IsEnergyEnough ? StartGame(cats => new ThDungeonManager.StartGame(cats)) : HandleRestoreEnergy();

    public Task HandleRestoreEnergy() => Popup.IsClosing ? Task.CompletedTask : ThEnergyPopup.TryOpen(ThEnergyPopup.Mode.DungeonSelectTeam);

    public void HandleTokenClick() => ShowTooltip(
        new TooltipContent().SetWidth(400).AddMessage(TextParams.Format(_dungeonManager!.CurrentToken?.TitleID.Key)));

    public void HandleChestClick(Selectable button)
    {
        // The clicked button must carry a ResourceView that shows a chest with content. Any other
        // click is ignored.
        if (button.Object.Get<ResourceView>()?.Info?.Item is not DungeonChestModel { Content: { } content }) return;
        // The single item that stands for Things gets a general picture without an amount, because
        // the chest may hold any of several.
        var cells = ListChestItems(content, _dungeonManager!).Select(item =>
            item.ItemCategory == ItemCategory.Things ? new ResourceView.Content(_thingsSprite, null) : new ResourceView.Content(item));
        ShowTooltip(new TooltipContent().SetWidth(600).SetHeader(TextParams.Format("dungeon.label.ChestConsist")).SetGrid(cells));
    }

    /// <summary>
    /// Lists what a chest can contain. One item stands for the whole category Things, and the token of the week for all cat tokens.
    /// </summary>
    internal static IEnumerable<Item> ListChestItems(Reward content, ThDungeonManager dungeon) =>
        content.GetGuarantee(dungeon.GameArea, RewardType.Daily).Select(entry => entry.Item)
            .Concat(content.GetPossible(dungeon.GameArea, RewardType.Daily).Select(entry => entry.Item))
            .Select(item => item?.ItemCategory == ItemCategory.Token ? dungeon.CurrentToken : item)
            .OfType<Item>()
            .DistinctBy(item => item.ItemCategory == ItemCategory.Things ? null : item);

    protected override void OnFrame(float seconds)
    {
        // Whole seconds are compared, so most frames end here.
        if (_dungeonManager is not { } dungeon || SecondsLeft(dungeon) == _shownSeconds) return;
        // A time that jumps up has run out: there is new energy, or a new cat of the week.
        var (recharge, token) = SecondsLeft(dungeon);
        // For example, a recharge that goes from 600 to 599 only rewrites the texts, but one that
        // goes from 0 to 600 also redraws the energy.
        if (recharge > _shownSeconds.Recharge || token > _shownSeconds.Token) Refresh();
        else ShowTimes(dungeon);
    }

    /// <summary>
    /// The cast cuts off fractions: 59.9 seconds count as 59.
    /// </summary>
    private static (long, long) SecondsLeft(ThDungeonManager dungeon) =>
        ((long)dungeon.NextRechargeRemainingTime.TotalSeconds, (long)dungeon.NextTokenRemainingTime.TotalSeconds);

    private static void ShowTooltip(TooltipContent content) =>
        HudPanel.ShowTooltip(content.SetPadding(20).SetPreferablePosition(PreferablePosition.Left));

    private void ShowTimes(ThDungeonManager dungeon)
    {
        // Stored on each redraw, including those from Refresh. Otherwise OnFrame would see a
        // difference in every frame and build the texts again.
        _shownSeconds = SecondsLeft(dungeon);
        _nextRechargeLabel.SetTextReplacement("0", dungeon.NextRechargeRemainingTime.ToUserFrendlyString());
        _catOfWeekTimer.Text = dungeon.NextTokenRemainingTime.ToUserFrendlyString();
    }
}
