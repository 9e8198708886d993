/*
 * Builds filled objects by reflection, so that new model types and members are covered without a
 * change here. Make creates an empty object, sets its context references and then gives each
 * stored member a value from MakeValue, which calls Make again for nested types. A counter shared
 * by all calls on one instance makes the values differ and keeps them the same from run to run.
 * References to models become objects that have just a name, supplied by Named or, during reading,
 * by EverythingContext.
 */
using System.Reflection;
using Game.Protobuf;
using Shared.Models;

namespace ProtobufTests;

/// <summary>Objects of every model type with every member filled, each with a value of its own.</summary>
internal sealed class Samples
{
    /// <summary>
    /// DeclaredOnly limits a search to one class. Private members of base classes aren't returned
    /// for a derived type, so Members visits each level by itself.
    /// </summary>
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly EverythingContext _context = new();
    private int _last;

    /// <summary>
    /// The order by name makes the choice of a concrete class in Empty repeatable.
    /// </summary>
    public static Type[] ModelTypes { get; } =
        [.. typeof(Model).Assembly.GetTypes().Where(type => type.IsDefined(typeof(ProtoContractAttribute), false)).OrderBy(type => type.FullName)];

    /// <summary>How many elements the lists of a type get. Other lists get two.</summary>
    public Dictionary<Type, int> ListSizes { get; } = [];

    /// <summary>The names of members that aren't filled.</summary>
    public HashSet<string> LeftOut { get; } = [];

    public object Make(Type type)
    {
        var made = Empty(type);
        // A unit must know its town before it gets its id.
        foreach (var member in Members<ProtoReferenceAttribute>(made))
            Set(member, made, _context.Find(TypeOf(member), TypeOf(member).Name));
        foreach (var member in Members<ProtoMemberAttribute>(made).Where(member => !LeftOut.Contains(member.Name)))
            Set(member, made, MakeValue(TypeOf(member)));
        return made;
    }

    private static IEnumerable<MemberInfo> Members<TAnnotation>(object owner) where TAnnotation : Attribute
    {
        for (var type = owner.GetType(); type is not null; type = type.BaseType)
            foreach (var member in type.GetMembers(Own).Where(member => member.IsDefined(typeof(TAnnotation)))) yield return member;
    }

    public static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    private static void Set(MemberInfo member, object owner, object? value)
    {
        // The backing field of an automatic property is set directly. This works without a setter,
        // and a setter that changes its value or has side effects isn't run. Other properties go
        // through their setter.
        if ((member as FieldInfo ?? member.DeclaringType!.GetField($"<{member.Name}>k__BackingField", Own)) is { } field) field.SetValue(owner, value);
        else ((PropertyInfo)member).SetValue(owner, value);
    }

    /// <summary>An object that has nothing but its name, for references to it.</summary>
    public static object Named(Type type, string name)
    {
        var made = Empty(type);
        if (made is Model model) model.Name = name;
        return made;
    }

    /// <summary>
    /// An abstract type is represented by its first concrete subclass by name; if it has none,
    /// First throws. Private constructors are allowed.
    /// </summary>
    private static object Empty(Type type) => Activator.CreateInstance(
        type.IsAbstract
            ? ModelTypes.First(candidate => !candidate.IsAbstract && type.IsAssignableFrom(candidate))
            : type, nonPublic: true)!;

    private object? MakeValue(Type type)
    {
        // A nullable member gets a value, because null would leave it out of the data.
        if (Nullable.GetUnderlyingType(type) is { } inner) return MakeValue(inner);
        if (type.IsArray && type != typeof(byte[])) return MakeArray(type.GetElementType()!);
        if (type.Name == "List`1") return Activator.CreateInstance(type, MakeArray(type.GetGenericArguments()[0]));

        // Containers don't use up a number, but every single value does, including booleans and
        // enumerations.
        var number = ++_last;
        // Every tenth text has a letter outside ASCII, whose length in bytes differs from its
        // length in characters.
        if (type == typeof(string)) return number % 10 == 0 ? $"Kätzchen {number}" : $"text {number}";
        if (type == typeof(byte[])) return new byte[] { 0, 255, (byte)number };
        if (type == typeof(DateTime)) return new DateTime(2020, 1, 2, 3, 4, number % 60, DateTimeKind.Utc);
        if (type == typeof(TimeSpan)) return TimeSpan.FromTicks(number * 12_345_678L);
        // Covers a negative sign and digits after the point: number 3 gives -4.50.
        if (type == typeof(decimal)) return -number * 1.50m;
        if (type == typeof(bool)) return true;
        // Values are sorted by size, so index 1 is the second smallest. An enumeration needs at
        // least two members for this.
        if (type.IsEnum) return Enum.GetValues(type).GetValue(1);
        if (type == typeof(long)) return (long)number;
        // The result is between 1 and 100, which fits even the smallest integer type. Booleans and
        // longs have been handled above.
        if (type.IsPrimitive) return Convert.ChangeType(1 + number % 100, type, null);
        if (type.Name.StartsWith("UnitRef", StringComparison.Ordinal)) return Activator.CreateInstance(type, (long)number, null);
        // Models get just a name, such as number 63 giving "13" after the type name, which ends
        // the recursion there. Other types are filled completely, so a type that contains itself
        // has to be cut short with ListSizes or LeftOut.
        return typeof(Model).IsAssignableFrom(type) ? Named(type, $"{type.Name} {number % 50}") : Make(type);
    }

    private Array MakeArray(Type element)
    {
        // The size is looked up by the type of the element, not of the list. A size of 0 gives an
        // empty list.
        var items = Array.CreateInstance(element, ListSizes.GetValueOrDefault(element, 2));
        for (var i = 0; i < items.Length; i++) items.SetValue(MakeValue(element), i);
        return items;
    }
}

/// <summary>Finds an object for every name, and creates it when it is first requested.</summary>
internal sealed class EverythingContext : IProtoContext
{
    private readonly Dictionary<string, object?> _known = [];

    public object? Find(Type type, string key)
    {
        // Objects are kept by name alone, so the same name has to be requested with the same type.
        // Repeated requests return the same object.
        if (!_known.TryGetValue(key, out var found)) _known[key] = found = Samples.Named(type, key);
        return found;
    }

    public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class => setter((T?)Find(type, key));

    public void SetReference(string key, object? value) => _known[key] = value;
}
