/*
 * Connects the running treasure game with the views of its HUD. OnOpen fetches the game and sets
 * up the views from it, so the methods that use the game need a popup that has been opened. From
 * then on, messages, previews, distances and found items come in through the public methods, while
 * energy and abilities are polled in OnFrameUpdate. Found items are grouped by the view that
 * counts them, and each group flies to its view. Closing ends the cinema mode, and disabling
 * restores the plain leave button.
 */
using Game.Gameboard;
using Game.Localization;
using Game.Managers;
using Game.TreasureHunting;
using Game.UI.Common;
using Game.UI.Main;
using Game.UI.Shop;
using Game.UI.TreasureHunting.ThHud;
using Moxa.Engine;
using Moxa.Engine.Ui;
using Shared.Assets;
using Shared.GameArea.Items;

namespace Game.UI.TreasureHunting;

/// <summary>
/// The HUD of a hunt or a dungeon room. While it is open, no other popup of the queue opens, except its possible children.
/// </summary>
[Popup(nameof(ThHudPopup), PopupPriority.High, blockedByTutorial: false,
    nameof(ThWinPopup), nameof(ThGoalPopup), nameof(ThDiscardPopup), nameof(ThAdvQueryPopup), nameof(ThAdvCongratPopup),
    nameof(ThEnergyPopup), nameof(BuyPremiumPopup), nameof(RequiredEnergyPopup), nameof(DungeonInfoPopup), nameof(DungeonExitPopup),
    IsNeverDropped = true)]
public sealed class ThHudPopup : Popup
{
    [SceneField] private LText _title = null!;
    [SceneField] private ItemsScrollView _goalsView = null!;
    [SceneField] private EnergyView _energyView = null!;
    [SceneField] private LText _energyCaption = null!;
    [SceneField] private BackpackView _backpackView = null!;
    [SceneField] private AbilitiesView _abilitiesView = null!;
    [SceneField] private FlyingInfoPanel _infoPanel = null!;
    [SceneField] private THSpiderSenseIndicator _spiderSenseIndicator = null!;
    [SceneField] private SceneObject _levelInfo = null!;
    [SceneField] private LText _levelLabel = null!;
    [SceneField] private LevelInfoTokenView _dungeonTokens = null!;
    [SceneField] private SceneObject _debugPanel = null!;
    [SceneField] private SceneObject _leaveButton = null!;

    /// <summary>The leave button after the goal is met: large and green, and it wiggles again and again.</summary>
    [SceneField] private Beckoning _exitButtonAnimator = null!;
    [SceneField] private ControlLook _exitButton = null!;

    private TreasureHuntingGame _manager = null!;
    /// <summary>
    /// Empty until OnOpen fills it, so a search for a goal before that finds none instead of
    /// failing.
    /// </summary>
    private IReadOnlyList<GoalView> _goalItemViews = [];

    /// <summary>
    /// Static, so the choice outlives a single popup. OnFrameUpdate applies a change while the
    /// popup is open.
    /// </summary>
    public static bool DebugPanelVisible { get; set; }

    public static async Task<ThHudPopup> TryOpen()
    {
        var popup = await GameManager.Instance.UI.AddPopup<ThHudPopup>(UIManager.Layers.Treasure, force: true);
        popup.Open();
        return popup;
    }

    /// <summary>The point from which the items and messages of a board object start.</summary>
    public static Transform GetAnchorTransform(SceneObject boardObject) => boardObject.GetInteractableTransform(out _);

    public void ShowMessage(Tile tile, TextParams message) => _infoPanel.AddInfo(GetAnchorTransform(tile.Object), message);
    public void AddPreview(Tile tile) => _infoPanel.AddPreview(tile);
    public void RemovePreview(Tile tile) => _infoPanel.RemovePreview(tile);

    /// <summary>Lets found items fly from their tile to where the HUD counts them.</summary>
    public void SendItems(Tile tile, IEnumerable<ItemAmount> items)
    {
        var sender = GetAnchorTransform(tile.Object).Object;
        var found = new ItemArray();
        found.SafeMerge(items);
        // Makes one flight for each consumer. In a dungeon, a token, a currency item and a part of
        // a target give three groups: for the token counter, the backpack and the goal. Items
        // without a consumer share the null key and are skipped.
        foreach (var flight in found.GroupBy(item => FindConsumer(item.Item!)))
            if (flight.Key is { } consumer) HudPanel.AddFlyingItems(new ItemArray(flight), sender, consumer);
    }

    /// <param name="target">The object over which the indicator is shown.</param>
    /// <param name="distance">How far the nearest hidden part is.</param>
    /// <param name="direction">The direction of that part, which the indicator doesn't show.</param>
    public void SetDistance(Transform target, THSpiderSenseIndicator.GoalDistance distance, ThTargets.Direction direction) =>
        _spiderSenseIndicator.SetSense(target, distance);

    /// <summary>
    /// Hides the whiskers but, unlike StartLevel, doesn't make the indicator ignore the next
    /// distance.
    /// </summary>
    public void ResetSpiderSense() => _spiderSenseIndicator.CleanSense();
    public void StartExitAnimation() => AnimateExit(true);
    public void HandleLeaveGameButton() => _manager.LeaveGame(immediately: true);
    public override void OnBackButton() => HandleLeaveGameButton();
    /// <summary>
    /// The backpack is asked only if the game had nothing to put away. When either returns true,
    /// the layer stops the press of the back button there, so OnBackButton doesn't leave the game.
    /// </summary>
    internal override bool PutAway() => _manager.PutAway() || _backpackView.PutAway();

    protected override void OnOpen(bool isReopening)
    {
        // Has to come before the setup calls below, which read the game through this field.
        _manager = GameManager.Instance.TreasureHuntingGame;
        GameManager.Instance.UI.EnterCinemaMode();
        _title.ChangeTextId(_manager.DataProvider.Map.Title.Key);
        SetupLevelInfo();
        // The views are kept because FindConsumer searches them for the goal that a found item
        // belongs to.
        _goalItemViews = _goalsView.Setup<ThTarget, GoalView>(_manager.ThTargets.Targets);
        SetupEnergy();
        _backpackView.Setup();
        _abilitiesView.Setup();
        // Each opening moves on to the next variant of the pictures and makes the indicator ignore
        // the first distance again.
        _spiderSenseIndicator.StartLevel();
        _debugPanel.SetActive(DebugPanelVisible);
    }

    protected override void OnFrameUpdate()
    {
        // The game is fetched only in OnOpen, and the lines below would fail without it.
        if (!IsOpened) return;
        if (_debugPanel.ActiveSelf != DebugPanelVisible) _debugPanel.SetActive(DebugPanelVisible);
        var energy = _manager.Energy;
        // The view is updated only in frames in which the energy reports a change.
        if (energy.IsDirty()) _energyView.UpdateEnergy(energy.Energy, _manager.DataProvider.Settings.DemolishingDurationSec);
        _abilitiesView.OnFrameUpdate();
    }

    protected override void OnClosed()
    {
        // Ends the cinema mode that OnOpen entered. The two calls have to stay paired.
        GameManager.Instance.UI.ExitCinemaMode();
        base.OnClosed();
    }

    protected override void OnDisabled()
    {
        HudPanel.HideTooltips();
        // OnOpen doesn't reset the buttons and the title, so without this the next game would
        // start with the exit animation of the last one.
        AnimateExit(false);
    }

    /// <summary>
    /// The animated button replaces both the plain leave button and the title, so the three are
    /// switched together.
    /// </summary>
    private void AnimateExit(bool isGoalMet)
    {
        _exitButtonAnimator.Object.SetActive(isGoalMet);
        _leaveButton.SetActive(!isGoalMet);
        _title.Object.SetActive(!isGoalMet);
    }

    private void SetupLevelInfo()
    {
        var isDungeon = _manager.DataProvider.IsDungeonMode;
        _levelInfo.SetActive(isDungeon);
        // A dungeon's goal is the door to the next room, so the team doesn't go home from there.
        _exitButton.Label!.Say(new(isDungeon ? "dungeon.hud.next" : "th.hud.leave"));
        // A hunt doesn't set up the token counter. This fits FindConsumer, which sends tokens
        // there only in dungeon mode.
        if (!isDungeon) return;
        _levelLabel.SetTextReplacement("0", _manager.DataProvider.GamesPlayed);
        _dungeonTokens.Setup();
    }

    private void SetupEnergy()
    {
        var settings = _manager.DataProvider.Settings;
        _energyCaption.ChangeTextId(_manager.DataProvider.IsDungeonMode ? "dungeon.restoreEnergy.name" : "th.hud.energy");
        // The maximum and the slider's sprites are given only here, because OnFrameUpdate passes
        // on just the current energy and a duration. The sprites go from warning at 20 through
        // attention at 50 to normal at 100.
        _energyView.Setup(new EnergyView.Content()
            .SetEnergy(_manager.Energy.Energy, _manager.Energy.MaxEnergy)
            .SetEnergySprite(settings.HudEnergySprite)
            .SetSliderThreshold(20, settings.HudEnergySliderWarningSprite)
            .SetSliderThreshold(50, settings.HudEnergySliderAttentionSprite)
            .SetSliderThreshold(100, settings.HudEnergySliderNormalSprite));
    }

    /// <summary>
    /// The order of the cases matters: without the guarded one in front, a dungeon's tokens would
    /// fly to the backpack. The result is null for an item that no goal counts, and SendItems then
    /// shows no flight for it.
    /// </summary>
    private IFlyingItemConsumer? FindConsumer(Item item) => item.ItemCategory switch
    {
        ItemCategory.Token when _manager.DataProvider.IsDungeonMode => _dungeonTokens,
        ItemCategory.Currency or ItemCategory.Things or ItemCategory.Token => _backpackView,
        _ => _goalItemViews.FirstOrDefault(goal => goal.IsConsumerFor(item)),
    };
}
