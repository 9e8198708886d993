namespace Util;

public static class ListExtensions
{
    /// <summary>
    /// Inserts an item into a sorted list, after all items with the same or a lower order. Fast for short lists, and for items that are
    /// added nearly in order.
    /// </summary>
    public static void AddInOrder<T>(this List<T> sorted, T item, Func<T, int> order)
    {
        var place = sorted.Count;
        while (place > 0 && order(sorted[place - 1]) > order(item)) place--;
        sorted.Insert(place, item);
    }
}
