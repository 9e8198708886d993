/*
 * Listens for finished hunts while the quest is active and adds up the amounts of matching items,
 * so one hunt can advance the quest by more than one.
 */
using Game.Protobuf;
using Shared.Assets;
using Shared.GameArea.Items;
using Shared.TreasureHunting;

namespace Shared.GameArea.Quests.Counters;

/// <summary>Counts the items of one category that successful treasure hunts bring home.</summary>
[ProtoContract(329)]
[ProtoInclude(106)]
public sealed class GatherResource : QuestCounter
{
    [ProtoMember(1)] public ItemCategory ItemCategory { get; private set; }

    public override void Activate() => Listen<TreasureHuntingManager.FinishGame>(hunt =>
    {
        // An entry without an item has no category and matches nothing.
        if (hunt.IsSucceeded) Value += hunt.Resources.Where(item => item.Item?.ItemCategory == ItemCategory).Sum(item => item.Amount);
    });

    /// <summary>
    /// If the parameter is missing or has another type, the category gets its default value.
    /// </summary>
    public override void Setup(IReadOnlyDictionary<ParamType, object> parameters) =>
        ItemCategory = GetData<ItemCategory>(ParamType.ItemCategory, parameters);

    protected override void AddReplacement(Dictionary<string, object?> replacements) =>
        replacements[ReplacementModel] = new TextId($"quest.category.{ItemCategory}");
}
