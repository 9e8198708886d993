namespace Shared.GameArea.Items;

/// <summary>Compares the bits of categories. But categories are plain numbers and not flags, so use == to compare them.</summary>
public static class ItemCategoryExtensions
{
    public static bool MatchesTo(this ItemCategory category, ItemCategory value) => (value & ~category) == 0;
    public static bool MatchesAnyOf(this ItemCategory category, ItemCategory value) => (category & value) != 0;
}
