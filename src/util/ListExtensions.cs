namespace Util;

public static class ListExtensions
{
    /// <summary>
    /// Adds an item behind all whose order is the same or lower. Made for few items that come nearly sorted, in every frame.
    /// </summary>
    public static void AddInOrder<T>(this List<T> sorted, T item, Func<T, int> order)
    {
        var place = sorted.Count;
        while (place > 0 && order(sorted[place - 1]) > order(item)) place--;
        sorted.Insert(place, item);
    }
}
