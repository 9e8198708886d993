namespace Shared.GameArea.Items;

/// <summary>Tests the bits of categories. Don't use these methods to compare categories, which are plain numbers and not flags.</summary>
public static class ItemCategoryExtensions
{
    public static bool MatchesTo(this ItemCategory category, ItemCategory value) => (value & ~category) == 0;
    public static bool MatchesAnyOf(this ItemCategory category, ItemCategory value) => (category & value) != 0;
}
