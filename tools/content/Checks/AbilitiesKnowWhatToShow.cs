/*
 * Matches the text of each ability's Type with the names of the enum and turns an unsuitable Item1
 * into a problem.
 */
using Shared.GameArea.Items;
using Shared.TreasureHunting.Models;

namespace Moxa.Content.Checks;

/// <summary>Two types of abilities highlight tiles that contain their Item1. Without a suitable item they never find a tile.</summary>
public sealed class AbilitiesKnowWhatToShow : ICheck
{
    /// <summary>
    /// An ability that fits no arm gets null, which the where clause drops. So HighlightMaxResource
    /// with any Item1 fails its guard, falls through to the last arm and passes, while
    /// HighlightRandomTarget also has the kind of its item tested.
    /// </summary>
    public IEnumerable<Problem> Find(Contents contents) =>
        from ability in contents.Design.All<TreasureHuntingAbilityModel>()
        let item = ability.One(nameof(TreasureHuntingAbilityModel.Item1))
        let problem = ability.Text(nameof(TreasureHuntingAbilityModel.Type)) switch
        {
            nameof(TreasureHuntingAbility.HighlightMaxResource) when item is null => "it needs an Item1, whose richest tiles it shows.",
            nameof(TreasureHuntingAbility.HighlightRandomTarget)
                when !item.Is(ItemCategory.Token) && !item.Is(ItemCategory.ExpansionUnlock) =>
                $"its Item1 has to be of the kind {ItemCategory.Token} or {ItemCategory.ExpansionUnlock}.",
            _ => null,
        }
        where problem is not null
        select ability.Wrong(problem);
}
