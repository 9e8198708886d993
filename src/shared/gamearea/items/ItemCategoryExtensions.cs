namespace Shared.GameArea.Items;

/// <summary>Bit tests. Categories are plain numbers, so these don't replace a comparison.</summary>
public static class ItemCategoryExtensions
{
    public static bool MatchesTo(this ItemCategory category, ItemCategory value) => (value & ~category) == 0;
    public static bool MatchesAnyOf(this ItemCategory category, ItemCategory value) => (category & value) != 0;
}
