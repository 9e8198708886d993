/*
 * Builds the debug text from an item's name and its runtime class.
 */
namespace Shared.GameArea.Items;

public static class ItemExtensions
{
    public static string ToDebugString(this Item item) => $"Name={item.Name}, Type={item.GetType().Name}]";
}
