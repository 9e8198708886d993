using System.Reflection;
using Game.Protobuf;
using Shared.Models;

namespace ProtobufTests;

/// <summary>Objects of every model type with every member filled, each with values of its own.</summary>
internal static class Samples
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static Type[] ModelTypes { get; } =
        [.. typeof(Model).Assembly.GetTypes().Where(type => type.IsDefined(typeof(ProtoContractAttribute), false)).OrderBy(type => type.FullName)];

    public static object Make(Type type, int seed = 1)
    {
        var made = Empty(type);
        for (var declaring = made.GetType(); declaring is not null; declaring = declaring.BaseType)
            foreach (var member in declaring.GetMembers(Own).Where(member => member.IsDefined(typeof(ProtoMemberAttribute))))
            {
                // Around the setters: some of them already play the game.
                var field = member as FieldInfo ?? declaring.GetField($"<{member.Name}>k__BackingField", Own);
                var memberType = field?.FieldType ?? ((PropertyInfo)member).PropertyType;
                var value = MakeValue(memberType, ++seed);
                if (field is not null) field.SetValue(made, value);
                else ((PropertyInfo)member).SetValue(made, value);
            }
        return made;
    }

    /// <summary>An object as a context would know it.</summary>
    public static object Named(Type type, string name)
    {
        var made = Empty(type);
        if (made is Model model) model.Name = name;
        return made;
    }

    private static object Empty(Type type) => Activator.CreateInstance(
        type.IsAbstract ? ModelTypes.First(candidate => !candidate.IsAbstract && type.IsAssignableFrom(candidate)) : type, nonPublic: true)!;

    private static object? MakeValue(Type type, int seed)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return MakeValue(inner, seed);
        if (type == typeof(string)) return $"text {seed} äß";
        if (type == typeof(byte[])) return new byte[] { 0, 255, (byte)seed };
        if (type == typeof(DateTime)) return new DateTime(2020, 1, 2, 3, 4, seed % 60, DateTimeKind.Utc);
        if (type == typeof(TimeSpan)) return TimeSpan.FromTicks(-seed * 12_345_678L);
        if (type == typeof(decimal)) return -seed * 1.50m;
        if (type == typeof(bool)) return true;
        if (type.IsEnum) return Enum.GetValues(type).GetValue(1);
        if (type.IsPrimitive) return Convert.ChangeType(seed, type, null);
        if (type.IsArray) return MakeArray(type.GetElementType()!, seed);
        if (type.Name == "List`1") return Activator.CreateInstance(type, MakeArray(type.GetGenericArguments()[0], seed));
        if (type.Name.StartsWith("UnitRef", StringComparison.Ordinal)) return Activator.CreateInstance(type, (long)seed, null);
        return typeof(Model).IsAssignableFrom(type) ? Named(type, $"{type.Name} {seed}") : Make(type, seed);
    }

    private static Array MakeArray(Type element, int seed)
    {
        var items = Array.CreateInstance(element, 2);
        for (var i = 0; i < items.Length; i++) items.SetValue(MakeValue(element, seed + i), i);
        return items;
    }
}

/// <summary>Knows an object under every name: it makes one when first asked.</summary>
internal sealed class EverythingContext : IProtoContext
{
    private readonly Dictionary<string, object?> _known = [];

    public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class
    {
        if (!_known.TryGetValue(key, out var found)) _known[key] = found = Samples.Named(type, key);
        setter((T?)found);
    }

    public void SetReference(string key, object? value) => _known[key] = value;
}
