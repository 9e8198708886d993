using Util;

namespace Shared.Utilities;

/// <summary>Random and extreme picks from sequences.</summary>
public static class ArrayExtensions
{
    /// <summary>The item at an index, which is clamped to the bounds of the array.</summary>
    public static T AtOrNearest<T>(this T[] items, int index) => items[Math.Clamp(index, 0, items.Length - 1)];

    /// <summary>Picks a random item. Not for the game's state, because the server can't repeat the pick.</summary>
    public static T? RandomOrDefault<T>(this IEnumerable<T> source) => Pick([.. source], Luck.Dice.Next());

    /// <inheritdoc cref="RandomOrDefault{T}(IEnumerable{T})"/>
    public static T? RandomOrDefault<T>(this IEnumerable<T> source, Func<T, bool> predicate) =>
        source.Where(predicate).RandomOrDefault();

    public static T? RandomOrDefault<T>(this IEnumerable<T> source, Func<T, bool> predicate, Rand rand)
    {
        T[] items = [.. source.Where(predicate)];
        return items.Length == 0 ? default : Pick(items, rand.Next());      // Without items, no random number is drawn.
    }

    private static T? Pick<T>(T[] items, int number) => items.Length == 0 ? default : items[number % items.Length];

    /// <summary>
    /// Picks an item by weight: the first one whose running total of weights exceeds <paramref name="pointer"/>, modulo the sum of all
    /// weights. An item with weight 0 is never picked.
    /// </summary>
    public static T RandomWeighted<T>(this IEnumerable<T> source, Func<T, int> weight, int pointer) =>
        TryPickWeighted(source, weight, pointer, out var item) ? item! : throw new InvalidOperationException("Items weight space is empty");

    /// <inheritdoc cref="RandomWeighted"/>
    public static T? RandomWeightedOrDefault<T>(this IEnumerable<T> source, Func<T, int> weight, int pointer) =>
        TryPickWeighted(source, weight, pointer, out var item) ? item : default;

    private static bool TryPickWeighted<T>(IEnumerable<T> source, Func<T, int> weight, int pointer, out T? picked)
    {
        var total = 0;
        var items = source.Select(item => (Item: item, Total: total += weight(item))).ToArray();
        picked = total > 0 ? items.First(item => item.Total > pointer % total).Item : default;
        return total > 0;
    }

    /// <summary>
    /// Picks an item by weight, for rewards and the actions of cats. The first item has one chance more than its weight, the last one has
    /// one less.
    /// </summary>
    /// <remarks>
    /// Unlike in <see cref="RandomWeighted"/>, an item is also picked if the running total equals the number drawn. Keep it like this,
    /// because players' rewards depend on it.
    /// </remarks>
    public static T? ChooseWeighted<T>(this IReadOnlyList<T> source, Func<T, int> weight, Rand rand)
    {
        // No LINQ, because this must not allocate: the cats of a town call it all the time.
        var total = 0;
        for (var i = 0; i < source.Count; i++) total = checked(total + weight(source[i]));
        var left = rand.Next(total);
        for (var i = 0; i < source.Count; i++)
            if ((left -= weight(source[i])) <= 0) return source[i];
        return default;
    }

    /// <summary>Fills the first <paramref name="part"/> places of the list with a random selection of its items, in random order.</summary>
    public static IList<T> Shuffle<T>(this IList<T> list, Rand rand, int part)
    {
        for (var i = 0; i < Math.Min(part, list.Count - 1); i++)
        {
            var j = rand.Next(i, list.Count);
            (list[i], list[j]) = (list[j], list[i]);
        }
        return list;
    }

    public static IEnumerable<T> TakeRandom<T>(this IEnumerable<T> source, Rand rand, int count) =>
        source.ToList().Shuffle(rand, count).Take(count);

    /// <summary>Picks several items by weight, each at most once.</summary>
    public static List<T> TakeRandomWeighted<T>(this IEnumerable<T> source, Func<T, int> weight, Rand rand, int count)
    {
        var (pool, taken) = (source.ToList(), new List<T>());
        while (taken.Count < count && pool.Count > 0)
        {
            var item = pool.RandomWeighted(weight, rand.Next());
            pool.Remove(item);
            taken.Add(item);
        }
        return taken;
    }

    /// <summary>Returns the first item with the smallest weight, but never one with the weight <see cref="int.MaxValue"/>.</summary>
    public static T? MinByOrDefault<T>(this IEnumerable<T> source, Func<T, int> weight)
    {
        var (best, least) = (default(T), int.MaxValue);
        foreach (var item in source)
        {
            if (weight(item) is var w && w < least) (best, least) = (item, w);
        }
        return best;
    }

    /// <summary>Returns the first item with the largest weight, but never one with the weight <see cref="int.MinValue"/>.</summary>
    public static T? MaxByOrDefault<T>(this IEnumerable<T> source, Func<T, int> weight)
    {
        var (best, most) = (default(T), int.MinValue);
        foreach (var item in source)
        {
            if (weight(item) is var w && w > most) (best, most) = (item, w);
        }
        return best;
    }
}
