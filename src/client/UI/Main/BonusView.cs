/*
 * Collects cat bonuses from finished games, purchases and other commands, and shows them as
 * bubbles one at a time. The listeners set up in OnEnabled only fill a queue. OnFrame takes the
 * next entry and closes a gate, which the bubble opens again through AllowEmitBonus once it has
 * risen. The end of a dungeon also starts ShowDungeonReward, which runs apart from the bubbles.
 */
using Game.Managers;
using Game.UI.Common;
using Game.Utility;
using Moxa.Engine;
using Moxa.Engine.Drawing;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Commands;
using Shared.GameArea.Items;
using Shared.TreasureHunting;

namespace Game.UI.Main;

/// <summary>Shows a bubble for each cat whose profession has just helped, one after another.</summary>
public sealed class BonusView : UiPanel<HudPanel>
{
    [SceneField] private Sprite? _timeIcon = null;
    [SceneField] private Color _positiveColor = new(0, 1, 0);
    [SceneField] private Color _negativeColor = new(1, 0, 0);
    [SceneField] private BonusItemView _bonusItemView = null!;

    private readonly Queue<BonusItemView.Content> _bonusInfos = [];
    /// <summary>
    /// While this is false, entries stay in the queue. A bubble that never called AllowEmitBonus
    /// would hold up all later ones.
    /// </summary>
    private bool _canEmitBonus = true;

    public void AllowEmitBonus() => _canEmitBonus = true;

    protected override void OnEnabled()
    {
        ListenTo<TreasureHuntingManager.FinishGame>(finish => PrepareBonus(finish.Bonus));
        ListenTo<ThDungeonManager.FinishGame>(finish => PrepareBonus(finish.Bonus));
        ListenTo<ThDungeonManager.FinishGame>(finish => ShowDungeonReward(finish.Received).HandleErrors());
        ListenTo<SpecializationExtraction.Collect>(collect => PrepareBonus([collect.Result]));
        ListenTo<SpecializationTownHall.CollectDailyReward>(collect => PrepareBonus(collect.Reward));
        ListenTo<AdminAddItems>(gift => PrepareBonus(gift.Received.Where(item => item.Amount > 0)));
        ListenTo<Building.Purchase>(purchase =>
        {
            // A decoration needs no construction, so no cat has saved any time.
            if (purchase.Building.Item.ItemCategory != ItemCategory.Decoration) PrepareTimeBonus();
        });
        ListenTo<BuildingState.Upgrade>(_ => PrepareTimeBonus());
    }

    protected override void OnFrame(float seconds)
    {
        // The gate is checked first, so that a closed gate takes nothing out of the queue.
        if (!_canEmitBonus || !_bonusInfos.TryDequeue(out var content)) return;
        _canEmitBonus = false;
        // The copy goes under this object, because the bubble looks for its BonusView among its
        // parents.
        _bonusItemView.Object.Copy(Object).Get<BonusItemView>()!.Activate(content);
    }

    private void PrepareBonus(IEnumerable<ItemAmount>? bonuses)
    {
        foreach (var (cat, item, amount) in CatBonuses.Of(GameManager.GameArea, bonuses ?? []))
            _bonusInfos.Enqueue(new(cat, new ResourceView.Content(item, $"+{amount}").SetColor(_positiveColor)));
    }

    private void PrepareTimeBonus()
    {
        foreach (var cat in CatBonuses.Helpers(GameManager.GameArea, ProfessionType.Engineer))
        {
            // The engineer's city bonus counts as minutes, so a bonus of 90 shows an hour and a
            // half.
            var saved = TimeSpan.FromMinutes(cat.Level.GetCityBonus()).ToUserFrendlyString();
            _bonusInfos.Enqueue(new(cat, new ResourceView.Content(_timeIcon, $"-{saved}").SetColor(_negativeColor)));
        }
    }

    /// <summary>
    /// Lets the resources fly to their counters, and only then resumes the popup queue and opens the tokens' popup. The queue has been
    /// paused since the dungeon's board was closed.
    /// </summary>
    private async Task ShowDungeonReward(ItemArray resources)
    {
        var game = GameManager.Instance;
        // An entry without an item lands in the false group, and a group without entries reads as
        // empty.
        var isToken = resources.ToLookup(item => item.Item?.ItemCategory == ItemCategory.Token);
        var sender = game.GameAreaObject?.Dungeon?.Object ?? Object;
        // The queue resumes even if the flight fails, or else no queued popup could open
        // afterwards. The error then skips the tokens and reaches HandleErrors.
        try { await HudPanel.AddFlyingItems(new ItemArray(isToken[false]), sender).ResourcesDelivered; }
        finally { game.UI.IsPopupQueuePaused = false; }
        if (isToken[true].Any()) game.UI.PauseQueueUntil(HudPanel.AddFlyingItems(new ItemArray(isToken[true]), sender).AllDelivered);
    }
}
