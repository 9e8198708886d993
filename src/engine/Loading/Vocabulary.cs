/*
 * Maps names in scene files to component classes found by reflection. Add enters each class under
 * a short name and its full name. Find accepts a short name only while a single class claims it,
 * and otherwise asks for a full one.
 */
using System.Reflection;
using Util;

namespace Moxa.Engine.Loading;

/// <summary>The component classes by their names in scene files, whatever the case: &lt;label&gt; is a Label.</summary>
public sealed class Vocabulary
{
    private readonly Dictionary<string, Type> _types = new(StringComparer.OrdinalIgnoreCase);
    private readonly HashSet<string> _shared = new(StringComparer.OrdinalIgnoreCase);

    public void Add(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (!type.IsAssignableTo(typeof(Component)) || type.IsAssignableTo(typeof(Transform)) || type.IsGenericTypeDefinition) continue;
            var name = type.GetCustomAttribute<SceneNameAttribute>()?.Name ?? type.Name;
            // The first class keeps the entry, but the name is now refused by Find. Adding an
            // assembly twice would make its short names ambiguous too.
            if (!_types.TryAdd(name, type)) _shared.Add(name);
            // XML names can't contain '+', so a nested class is written as "Space.Outer.Inner".
            _types[type.FullName!.Replace('+', '.')] = type;
        }
    }

    /// <exception cref="FormatException">No class has this name, or several have.</exception>
    public Type Find(string name)
    {
        if (!_types.TryGetValue(name, out var type))
            throw new FormatException($"There is no component '{name}'.{Spelling.DidYouMean(name, _types.Keys)}");
        if (!_shared.Contains(name)) return type;
        var owners = _types.Where(t => t.Value.Name.Equals(name, StringComparison.OrdinalIgnoreCase) && t.Key.Contains('.'))
            .Select(t => t.Key);
        throw new FormatException($"There are several components '{name}': write {string.Join(" or ", owners)}.");
    }
}
