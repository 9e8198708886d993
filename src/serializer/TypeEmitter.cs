/*
 * Writes out the part of GeneratedSerializer that belongs to one type, as lines that Emit joins in
 * order. Protobuf and JSON methods share the names Write_ and Read_ plus the type's id, and are
 * told apart by the type of their first parameter. In protobuf each level of inheritance is a
 * message of its own inside the base type's message, while JSON puts all members into one object
 * and names the class. Both readers use Create to make the object and Finish to register the
 * callbacks for afterwards and return it. The code for single members comes from MemberCode, and
 * Accessors declares what that code calls for hidden ones.
 */
namespace Game.Protobuf.Generator;

/// <summary>Generates one type's readers and writers, and the accessors for its hidden members.</summary>
internal sealed class TypeEmitter(Family family, ModelType type)
{
    /// <summary>
    /// The types whose include field lies directly in this type's message. Kept as a list because
    /// several methods go through it.
    /// </summary>
    private readonly List<ModelType> _children = [.. family.Children(type)];
    private readonly MemberCode _code = new(family);

    public string Emit() => new CodeText()
        .Line("partial class GeneratedSerializer")
        .Line("{")
        .Lines(ProtoWrite()).Line()
        .Lines(ProtoRead()).Line()
        .Lines(NestedRead()).Line()
        .Lines(JsonWrite()).Line()
        .Lines(JsonRead())
        .Lines(Accessors())
        .Line("}")
        .ToString();

    /// <summary>
    /// Writes the derived part before the type's own members, and the order matters: the reader
    /// learns from the first field which type to create. For a Castle derived from Building with
    /// the tag 100, Write_Building writes field 100 through Write_Castle, then the members of
    /// Building. An object of no derived type matches no case and goes straight to the members.
    /// </summary>
    private IEnumerable<string> ProtoWrite() =>
    [
        $"private static void Write_{type.Id}(ProtoWriter writer, {type.CSharp} value)",
        "{",
        .. _children.Count == 0 ? [] : (string[])
        [
            "switch (value)",
            "{",
            .. _children.Select(child => $"case {child.CSharp} derived: writer.WriteElement({child.Include}, derived, Write_{child.Id}); break;"),
            "}",
        ],
        .. type.Members.Select(_code.ProtoWrite),
        "}",
    ];

    /// <summary>
    /// The first header is read before Create, which needs it. If it is 100, a derived type's tag,
    /// value stays null and Nested_ of that type makes the object; field 1 after it then sets a
    /// member on that same object. An empty message has no such field, so the type itself is
    /// created. If a derived part comes later, "value as" may give null, and Replace receives both
    /// the earlier object and the new one. Unknown fields are skipped.
    /// </summary>
    private IEnumerable<string> ProtoRead() =>
    [
        $"private static {type.CSharp} Read_{type.Id}(ProtoReader reader, {type.CSharp} value)",
        "{",
        "var field = reader.ReadFieldHeader();",
        // If the first field holds the members of a derived type, that type's reader creates the object.
        .. Create(_children.Count == 0 ? "value is null" : $"value is null && field is not ({string.Join(" or ", _children.Select(child => child.Include))})"),
        "for (; field > 0; field = reader.ReadFieldHeader())",
        "{",
        "switch (field)",
        "{",
        .. _children.Select(child => $"case {child.Include}: value = reader.Replace(value, Nested_{child.Id}(reader, value as {child.CSharp})); break;"),
        .. type.Members.Select(member => $"case {member.Number}: {_code.ProtoRead(member, Target)} break;"),
        "default: reader.SkipField(); break;",
        "}",
        "}",
        .. Finish(),
        "}",
    ];

    /// <summary>
    /// Reads a message inside another one, for include fields as well as for members. The token
    /// ties the end to its start, so both calls have to enclose the reading.
    /// </summary>
    private IEnumerable<string> NestedRead() =>
    [
        $"private static {type.CSharp} Nested_{type.Id}(ProtoReader reader, {type.CSharp} value)",
        "{",
        "var token = reader.StartSubItem();",
        $"value = Read_{type.Id}(reader, value);",
        "reader.EndSubItem(token);",
        "return value;",
        "}",
    ];

    /// <summary>
    /// Compares the exact type, so an object goes to the writer of its own class and not to that of
    /// a class in between. A type with a base writes its class name, a root type doesn't: without a
    /// name, the reader keeps the type it was called for.
    /// </summary>
    private IEnumerable<string> JsonWrite() =>
    [
        $"private static void Write_{type.Id}(JsonProtoWriter writer, {type.CSharp} value)",
        "{",
        .. family.Descendants(type).Select(derived =>
            $"if (value.GetType() == typeof({derived.CSharp})) {{ Write_{derived.Id}(writer, ({derived.CSharp})value); return; }}"),
        type.Base is null ? "writer.WriteStartObject();" : $"writer.WriteStartObject(\"{type.ClassType}\");",
        .. family.FlatMembers(type).Select(_code.JsonWrite),
        "writer.WriteEndObject();",
        "}",
    ];

    /// <summary>
    /// The object is created before the first property, when its class isn't known yet. If
    /// "__classType" then names a derived type, HandOver gets the present value and that type's
    /// reader. The type's own name changes nothing, another name throws, and unknown properties are
    /// skipped.
    /// </summary>
    private IEnumerable<string> JsonRead() =>
    [
        $"private static {type.CSharp} Read_{type.Id}(JsonProtoReader reader, {type.CSharp} value)",
        "{",
        "reader.StartObject();",
        .. Create("value is null"),
        "while (reader.ReadProperty() is { } name)",
        "{",
        "switch (name)",
        "{",
        "case \"__classType\":",
        "switch (reader.ReadString())",
        "{",
        $"case \"{type.ClassType}\": break;",
        .. family.Descendants(type).Select(derived => $"case \"{derived.ClassType}\": value = reader.HandOver<{derived.CSharp}>(value, Read_{derived.Id}); break;"),
        "default: throw reader.InvalidClassType();",
        "}",
        "break;",
        .. family.FlatMembers(type).Select(member => $"case \"{member.Name}\": {_code.JsonRead(member, Target)} break;"),
        "default: reader.SkipValue(); break;",
        "}",
        "}",
        .. Finish(),
        "}",
    ];

    /// <summary>
    /// An abstract class can't be created here, so value may still be null when a member arrives;
    /// Existing(value) stands between. A struct is also marked Abstract but is left out, because
    /// its members must be set on the variable itself and not on a returned copy.
    /// </summary>
    private string Target => type.Creation == Creation.Abstract && !type.IsStruct ? "Existing(value)" : "value";

    /// <summary>
    /// Generates the statements that create an object and ask the context for its members with [ProtoReference]. They run before the
    /// object's first member is read.
    /// </summary>
    private IEnumerable<string> Create(string condition) => type.Creation == Creation.Abstract ? [] :
    [
        $"if ({condition}) value = {(type.Creation == Creation.New ? $"new {type.CSharp}()" : $"New_{type.Id}()")};",
        .. type.Callbacks.Where(callback => callback.IsBeforeFields).Select(callback =>
            $"reader.BeforeMembers(value, static (owner, context) => {Call(callback, $"(({type.CSharp})owner)", "context")});"),
        .. type.References.Select(member => (_children.Count == 0 ? "" : "if (value is not null) ") + MemberCode.Ask(member, "value")),
    ];

    /// <summary>
    /// The callbacks aren't called at this point but handed to WhenAllIsRead. Their lambda is
    /// static and gets the object as "owner", hence the cast.
    /// </summary>
    private IEnumerable<string> Finish() =>
    [
        .. type.Callbacks.Where(callback => !callback.IsBeforeFields).Select(callback =>
            $"reader.WhenAllIsRead(value, static (owner, context) => {Call(callback, $"(({type.CSharp})owner)", "context")});"),
        "return value;",
    ];

    /// <summary>
    /// A hidden method is called through a static accessor that takes the object as its first
    /// argument, so the comma is needed only when the context follows. A visible one gives
    /// "target.Name(context)" or "target.Name()".
    /// </summary>
    private string Call(Callback callback, string target, string context)
    {
        var argument = callback.TakesContext ? context : "";
        return callback.IsHidden
            ? $"ProtoCallback_{type.Id}_{callback.Name}({target}{(argument == "" ? "" : ", " + argument)})"
            : $"{target}.{callback.Name}({argument})";
    }

    private IEnumerable<string> Accessors()
    {
        // The return type tells UnsafeAccessor which class to construct; Create calls this method
        // by the same name.
        if (type.Creation == Creation.HiddenConstructor)
        {
            yield return "";
            yield return "[UnsafeAccessor(UnsafeAccessorKind.Constructor)]";
            yield return $"private static extern {type.CSharp} New_{type.Id}();";
        }
        // The attribute holds the method's real name, while the accessor's own name includes the
        // type, so that equal names in two types don't clash.
        foreach (var callback in type.Callbacks.Where(callback => callback.IsHidden))
        {
            yield return "";
            yield return $"[UnsafeAccessor(UnsafeAccessorKind.Method, Name = \"{callback.Name}\")]";
            yield return $"private static extern void ProtoCallback_{type.Id}_{callback.Name}({type.CSharp} owner{(callback.TakesContext ? ", IProtoContext context" : "")});";
        }
        // References include inherited ones. Each accessor is left to the type that declares the
        // member, because all types share one partial class and a second declaration wouldn't
        // compile.
        foreach (var line in type.Members.Concat(type.References.Where(member => member.Owner == type.Name)).SelectMany(Accessors))
            yield return line;
    }

    private static IEnumerable<string> Accessors(Member member)
    {
        // Names the declaring type, as UnsafeAccessor doesn't search base types. A struct has to
        // be passed by reference.
        var owner = (member.IsInStruct ? "ref " : "") + "global::" + member.Owner + " owner";
        var argument = member.IsInStruct ? "ref owner" : "owner";
        var declared = MemberCode.Declared(member);
        var (getter, setter) = (MemberCode.Getter(member), MemberCode.Setter(member));

        if (member.Get == Access.Method)
            yield return $"[UnsafeAccessor(UnsafeAccessorKind.Method, Name = \"get_{member.Name}\")] private static extern {declared} {getter}({owner});";
        // Also needed when only setting is hidden, as for a visible readonly field, because the
        // setter below assigns through the reference returned here.
        if (member.Get == Access.Field || member.Set is Access.Field)
            yield return $"[UnsafeAccessor(UnsafeAccessorKind.Field, Name = \"{member.Name}\")] private static extern ref {declared} {getter}({owner});";
        if (member.Set == Access.Method)
            yield return $"[UnsafeAccessor(UnsafeAccessorKind.Method, Name = \"set_{member.Name}\")] private static extern void {setter}({owner}, {declared} value);";
        // Wraps the assignment in a method, so that Set can generate the same call for fields and
        // properties.
        if (member.Set == Access.Field)
            yield return $"private static void {setter}({owner}, {declared} value) => {getter}({argument}) = value;";
        // A property without a setter is set through its stored field. The reference is named
        // Field_ and not Getter_, since a hidden getter of the same property may already have that
        // name.
        if (member.Set == Access.BackingField)
        {
            yield return $"[UnsafeAccessor(UnsafeAccessorKind.Field, Name = \"<{member.Name}>k__BackingField\")] private static extern ref {declared} Field_{MemberCode.Id(member)}({owner});";
            yield return $"private static void {setter}({owner}, {declared} value) => Field_{MemberCode.Id(member)}({argument}) = value;";
        }
    }
}
