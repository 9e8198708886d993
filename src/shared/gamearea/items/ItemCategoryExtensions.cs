namespace Shared.GameArea.Items;

/// <summary>Compares categories bit by bit. Use == instead, because categories are plain numbers and not flags.</summary>
public static class ItemCategoryExtensions
{
    public static bool MatchesTo(this ItemCategory category, ItemCategory value) => (value & ~category) == 0;
    public static bool MatchesAnyOf(this ItemCategory category, ItemCategory value) => (category & value) != 0;
}
