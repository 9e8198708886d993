using Game.Protobuf;
using Shared.GameArea;
using Shared.GameArea.Items;

namespace Shared.Requirements;

/// <summary>Requires that the player has an item of a category, or the one with the given name.</summary>
[ProtoContract(253)]
[ProtoInclude(105)]
public class ItemExistsRequirement : Requirement, IItemSelectPolicy
{
    [ProtoMember(1)] private ItemCategory _category;
    [ProtoMember(2)] private string? _name;

    public override bool Evaluate(RequirementContext context, RequirementResult? result) =>
        TownOf(context) is { } town && town.GetExistItems(_category, _name).Any();

    public Item? SelectItem(GameAreaState gameArea, IEnumerable<Item>? preferableItems) =>
        gameArea.SelectRandomExistItem(_category, _name, preferableItems);
}
