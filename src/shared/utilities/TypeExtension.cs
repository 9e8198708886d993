using System.Collections.Concurrent;

namespace Shared.Utilities;

public static class TypeExtension
{
    private static readonly ConcurrentDictionary<Type, Type[]> _signatures = new();

    /// <summary>
    /// The types that a value can be treated as, the closest first: its own, then every interface (each followed by those that it
    /// extends), then its bases up to <see cref="object"/>.
    /// </summary>
    public static IReadOnlyList<Type> GetSignature(this Type type) => SignatureOf(type);

    internal static Type[] SignatureOf(Type type) =>
        _signatures.GetOrAdd(type, static type => [.. GetDirtySignature(type).Distinct()]);

    private static IEnumerable<Type> GetDirtySignature(Type type)
    {
        for (var t = type; t is not null; t = t.BaseType)
        {
            yield return t;
            foreach (var contract in t.GetInterfaces().SelectMany(GetDirtySignature)) yield return contract;
        }
    }
}
