/*
 * Describes the stored shape of all model types as text and compares it with schema.txt, line by
 * line and in order. Describe lists the types by contract number, each followed by its context
 * references and its numbered members, and then the enumerations these members use. The attributes
 * are read by reflection, so a changed number, name, type or base class shows up as a different
 * line.
 */
using System.Reflection;
using Game.Protobuf;

namespace ProtobufTests;

public class SchemaTests
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>
    /// Saved games contain these numbers. Lines for new types and members may be added to schema.txt, but existing lines never change.
    /// </summary>
    [Fact]
    public void No_number_of_a_stored_member_has_changed() =>
        Assert.Equal(File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "schema.txt")), Describe());

    /// <summary>
    /// The order is by number for types and by name for enumerations, so a new line belongs at its
    /// sorted place in schema.txt and not simply at the end.
    /// </summary>
    private static IEnumerable<string> Describe() =>
        Samples.ModelTypes.OrderBy(Tag<ProtoContractAttribute>).SelectMany(DescribeType).Concat(Enumerations().Select(DescribeEnumeration));

    private static IEnumerable<string> DescribeType(Type type)
    {
        var include = Tag<ProtoIncludeAttribute>(type);
        // A type with number 3 that its base class includes as 100 gives "3 Derived : Base 100".
        // Without an include number the part after the name is left out.
        yield return $"{Tag<ProtoContractAttribute>(type)} {Name(type)}{(include == 0 ? "" : $" : {Name(type.BaseType!)} {include}")}";
        // These members come from the context and aren't stored, so they have no number.
        foreach (var member in type.GetMembers(Own).Where(member => member.IsDefined(typeof(ProtoReferenceAttribute))))
            yield return $"    context {member.Name} {ShortName(Samples.TypeOf(member))}";
        foreach (var member in type.GetMembers(Own).Where(member => member.IsDefined(typeof(ProtoMemberAttribute))).OrderBy(Tag<ProtoMemberAttribute>))
            yield return $"    {Tag<ProtoMemberAttribute>(member)} {member.Name} {ShortName(Samples.TypeOf(member))}";
    }

    private static IEnumerable<Type> Enumerations() => Samples.ModelTypes
        .SelectMany(type => type.GetMembers(Own).Where(member => member.IsDefined(typeof(ProtoMemberAttribute))))
        .Select(Samples.TypeOf).Select(type => Nullable.GetUnderlyingType(type) ?? type.GetElementType() ?? type)
        .Where(type => type.IsEnum).Distinct().OrderBy(Name, StringComparer.Ordinal);

    /// <summary>
    /// Stored data holds the numbers, so each name is listed with its value. Values have to fit an
    /// int.
    /// </summary>
    private static string DescribeEnumeration(Type type) =>
        $"enum {Name(type)}: {string.Join(", ", Enum.GetNames(type).Select(name => $"{name} {Convert.ToInt32(Enum.Parse(type, name), null)}"))}";

    /// <summary>
    /// Returns 0 if the attribute is missing, which DescribeType takes as no include. Inherited
    /// attributes don't count, or a derived type would show the number of its base. T needs an int
    /// property called Tag.
    /// </summary>
    private static int Tag<T>(MemberInfo member) where T : Attribute =>
        member.GetCustomAttribute<T>(false) is { } found ? (int)typeof(T).GetProperty("Tag")!.GetValue(found)! : 0;

    private static string Name(Type type) => ProtoSerializer.GetFullName(type, false);

    /// <summary>
    /// Gives Int32? for int?, String[] for string[] and List&lt;String&gt; for List&lt;string&gt;.
    /// Of several type arguments the first is shown.
    /// </summary>
    private static string ShortName(Type type) =>
        type.IsArray ? ShortName(type.GetElementType()!) + "[]"
        : Nullable.GetUnderlyingType(type) is { } inner ? ShortName(inner) + "?"
        : type.IsGenericType ? $"{type.Name[..type.Name.IndexOf('`')]}<{ShortName(type.GetGenericArguments()[0])}>"
        : type.Name;
}
