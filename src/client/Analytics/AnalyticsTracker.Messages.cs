/*
 * Subscribes to messages of the game rules and to events of the inventory and the offers, and
 * tracks a usage event for each. Listen needs an existing game area, and has to be called after
 * Init, because Init runs Destroy, which ends the subscriptions made so far. Each subscription
 * leaves a callback in _endings for that purpose. The other methods build the attributes at the
 * time a message arrives and pass them to Track.
 */
using Game.Managers;
using Orvanta.EventTracker.Attributes;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Collections;
using Shared.GameArea.Items;
using Shared.GameArea.Offers;
using Shared.GameArea.Quests;
using Shared.Platform.Messages;
using Shared.TreasureHunting;

namespace Game.Analytics;

/// <content>The usage events for what happens in the rules: for commands, changes of the inventory, and new offers.</content>
public static partial class AnalyticsTracker
{
    /// <param name="dispatcher">The message dispatcher of the running game.</param>
    public static void Listen(ITypedMessageDispatcher dispatcher)
    {
        On<Quest.Activated>("quest_activated", m => GetQuestEventAttributes(m.Quest));
        On<Quest.Completed>("quest_completed", m => GetQuestEventAttributes(m.Quest));
        On<Quest.Collect>("quest_claim_reward", m => GetQuestEventAttributes(m.Quest));
        // Here the category is that of the item, while building_complete uses the same attribute
        // for the kind of work that was done.
        On<Building.Purchase>("building_start", m => Describe(m.Building, $"{m.Building.Item.ItemCategory}"));
        On<BuildingState.Finish>("building_complete", m => DescribeWork(m.Building, "building"));
        // The level at the time of the message tells the two kinds of work apart: level 3 is
        // reported as "upgrade", level 1 as "restore".
        On<BuildingState.Upgrade>("building_complete", m => DescribeWork(m.Building, m.Building.State.Level > 1 ? "upgrade" : "restore"));
        On<Cat.Summon>("cat_summon", m => new() { { "cat_id", m.Cat.Data.Name }, { "cat_name", m.Cat.Data.Name } });
        On<Minigame.Start>("minigame_activated", m => Describe(m.Cat, m.Minigame));
        On<Minigame.Finish>("minigame_complete", m => Describe(m.Cat, m.Minigame));
        On<Collection.Collect>("collection_complete", m => new() { { "collection_name", m.Collection.Data.Name } });
        // The result is null, because a hunt that only starts has none yet.
        On<TreasureHuntingManager.StartGame>("treasure_hunting_start", m => DescribeHunt(m.Name, null, m.Cats));
        On<TreasureHuntingManager.FinishGame>("treasure_hunting_finish", m => DescribeHunt(m.Name, m.IsSucceeded ? "win" : "lose", m.Cats));
        On<ThDungeonManager.StartGame>("dungeon_started", m => new() { { "dungeon_id", m.Name } });
        On<ThDungeonManager.FinishGame>("dungeon_finished", m => new() { { "dungeon_id", m.Name } });
        On<ThDungeonManager.FinishDungeon>("dungeon_map_finished", m => new() { { "dungeon_id", m.Name } });

        // Held in a local variable, so that the callback below unsubscribes from this same area
        // even if GameManager has another one by then.
        var area = GameManager.GameArea;
        area.Inventory.ItemAdded += TrackIncome;
        area.Inventory.ItemRemoved += TrackExpense;
        area.OffersManager.Refreshed += TrackOffer;
        // Without this, the old area would go on reporting after a reload, and its changes would
        // be tracked beside those of the new one.
        _endings.Add(() =>
        {
            area.Inventory.ItemAdded -= TrackIncome;
            area.Inventory.ItemRemoved -= TrackExpense;
            area.OffersManager.Refreshed -= TrackOffer;
        });

        // Listen returns the action that ends the subscription, and it goes straight into
        // _endings. The describe function runs anew for each message, so it reads the state of
        // that moment.
        void On<T>(string name, Func<T, EventAttributes> describe) => _endings.Add(dispatcher.Listen<T>(m => Track(name, describe(m))));
    }

    private static void TrackIncome(ItemAmount amount, ItemSource source) => TrackItems("income", amount, source);
    private static void TrackExpense(ItemAmount amount, ItemSource source) => TrackItems("expense", amount, source);

    /// <summary>
    /// The name is also the prefix of the attributes: "income" gives income_type, income_amount,
    /// income_source and income_obj. An amount without an item has a null type.
    /// </summary>
    private static void TrackItems(string name, ItemAmount amount, ItemSource source) => Track(name, new()
    {
        { $"{name}_type", amount.Item?.Name },
        { $"{name}_amount", (long?)amount.Amount },
        { $"{name}_source", $"{source.SourceType}" },
        { $"{name}_obj", source.SenderObject },
    });

    /// <param name="ended">The offers of the day before. The new ones are already in the town.</param>
    private static void TrackOffer(IEnumerable<OfferData> ended)
    {
        // Goes through the current offers and not through the ended ones, so a refresh that leaves
        // three offers in the town tracks three events.
        foreach (var offer in GameManager.GameArea.OffersManager.Offers)
            Track("offer_start",
                new() { { "offer_name", offer.Name }, { "offer_discount", (int?)offer.Discount }, { "offer_cat", offer.CatModel?.Name } });
    }

    /// <summary>
    /// A message without a quest is still tracked, with null for each of these attributes. The
    /// counter is reported by the name of its type, not by its value.
    /// </summary>
    private static EventAttributes GetQuestEventAttributes(Quest? quest) => new()
    {
        { "quest_id", quest?.Data.Name },
        { "quest_group", quest?.Data.Group?.Name },
        { "quest_counter", quest?.Counter?.GetType().Name },
        { "quest_target", quest?.Target },
    };

    /// <summary>
    /// The duration is read from the building's state when the message arrives, and not measured.
    /// </summary>
    private static EventAttributes DescribeWork(Building building, string category) =>
        Describe(building, category, building.State.CurrentUpgradeDuration);

    private static EventAttributes Describe(Cat cat, Minigame minigame) => new()
    {
        { "cat_name", cat.Data.Name },
        { "minigame_name", minigame.Data.Name },
        { "minigame_class", minigame.Data.GetType().FullName },
    };

    /// <summary>
    /// Serves both ends of a hunt, so that the two events have the same attributes and differ only
    /// in the result.
    /// </summary>
    private static EventAttributes DescribeHunt(string name, string? result, IReadOnlyList<Cat> cats) => new()
    {
        { "treasure_hunting_name", name },
        { "treasure_hunting_mode", "generated" },
        { "treasure_hunting_result", result },
        { "cats_count", (int?)cats.Count },
    };
}
