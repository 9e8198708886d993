/*
 * Collects several values under one key, creating the key's list on first use.
 */
namespace Shared.Utilities;

public static class DictionaryExtension
{
    public static void AddToList<TKey, TValue>(this IDictionary<TKey, List<TValue>> dictionary, TKey key, TValue value)
    {
        if (!dictionary.TryGetValue(key, out var list)) dictionary[key] = list = [];
        list.Add(value);
    }
}
