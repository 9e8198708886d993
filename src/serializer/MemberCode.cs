/*
 * Builds the C# text that writes, reads and fills one member, for protobuf and for JSON. The
 * public methods choose by the member's shape and by the kind of its value, and the order of their
 * switch arms decides which text wins. All access to the member goes through Get and Set, which
 * give either a plain member access or a call of an accessor named by Getter and Setter.
 * TypeEmitter declares those accessors under the same names, so both sides have to change
 * together. References to other objects aren't assigned at once by ReadNames and Ask: they
 * generate a static lambda that receives the owner and sets the member when the object is found.
 */
using Microsoft.CodeAnalysis.CSharp;

namespace Game.Protobuf.Generator;

/// <summary>Generates the statements that read and write one member, depending on the kind of its value.</summary>
internal sealed class MemberCode(Family family)
{
    /// <summary>
    /// Starts with the declaring type and not with the type being read, so an inherited member
    /// leads to the same accessor from every derived type. Owner "Game.Town" and name "Level" give
    /// "Game_Town_Level".
    /// </summary>
    public static string Id(Member member) => $"{member.Owner.Replace('.', '_')}_{member.Name}";
    public static string Getter(Member member) => "Getter_" + Id(member);
    public static string Setter(Member member) => "Setter_" + Id(member);

    /// <summary>
    /// Puts back the wrapper that SchemaReader took off: an optional "int" becomes "int?" again. An
    /// UnsafeAccessor finds its target by signature, so this text has to match the declaration.
    /// </summary>
    public static string Declared(Member member) => member.Shape switch
    {
        Shape.Optional => member.Type.CSharp + "?",
        Shape.List => $"List<{member.Type.CSharp}>",
        Shape.Array => member.Type.CSharp + "[]",
        _ => member.Type.CSharp,
    };

    /// <summary>
    /// An optional int with the number 3 becomes "if (value.Level.HasValue) writer.WriteElement(3,
    /// value.Level.Value);". A null list or array writes nothing, because AsSpan gives an empty
    /// span for null and the array falls back to []. WriteAlways sends a single value through
    /// WriteElement, except for the kinds with a converter, which fall through to the last arm.
    /// </summary>
    public string ProtoWrite(Member member)
    {
        var value = Get(member, "value");
        return member.Shape switch
        {
            Shape.Optional => $"if ({value}.HasValue) {ProtoWriteElement(member, value + ".Value")}",
            Shape.List => $"foreach (var item in CollectionsMarshal.AsSpan({value})) {ProtoWriteElement(member, "item")}",
            Shape.Array => $"foreach (var item in {value} ?? []) {ProtoWriteElement(member, "item")}",
            _ when member.WriteAlways && Converter(member) is null => ProtoWriteElement(member, value),
            _ => member.Type.Kind switch
            {
                Kind.Byte or Kind.Enum => $"writer.Write({member.Number}, (int){value});",
                Kind.Message or Kind.Struct => $"writer.Write({member.Number}, {value}, Write_{Root(member).Id});",
                _ when Converter(member) is { } converter =>
                    $"writer.Write({member.Number}, {converter.GetWriteString(value, member.Type)});",
                _ => $"writer.Write({member.Number}, {value});",
            },
        };
    }

    /// <summary>
    /// Null is treated by kind: a message, string or byte array throws, which also hits a null
    /// single member with WriteAlways. ByNumber and ByWrappedName don't get here, since
    /// SchemaReader admits them as single values only and those are written by their converter.
    /// </summary>
    private string ProtoWriteElement(Member member, string item) => member.Type.Kind switch
    {
        Kind.Byte or Kind.Enum => $"writer.WriteElement({member.Number}, (int){item});",
        Kind.Message => $"writer.WriteElement({member.Number}, {Present(member, item)}, Write_{Root(member).Id});",
        Kind.Struct => $"writer.WriteElement({member.Number}, {item}, Write_{Root(member).Id});",
        Kind.String or Kind.Bytes => $"writer.WriteElement({member.Number}, {Present(member, item)});",
        // A reference to an object without a name is left out, so the list has one element less when it is read.
        Kind.ByName => $"writer.Write({member.Number}, {item}?.{member.Type.Value});",
        _ => $"writer.WriteElement({member.Number}, {item});",
    };

    /// <summary>
    /// Set yields an expression, so the semicolon is added here, while a converter has to return a
    /// complete statement. A single ByName member is taken by the first arm, which leaves lists and
    /// arrays of names to the second.
    /// </summary>
    public string ProtoRead(Member member, string target) => member switch
    {
        { Shape: Shape.Single } when Converter(member) is { } converter => converter.GetReadString(member, target),
        { Type.Kind: Kind.ByName } => ReadNames(member, target),
        { Shape: Shape.List } => Set(member, target, $"{ListReader(member.Type)}(reader, null)") + ";",
        { Shape: Shape.Array } => Set(
            member, target, $"reader.ReadArray<{member.Type.CSharp}>(static reader => {ProtoValue(member.Type, "default")})") + ";",
        _ => Set(member, target, ProtoValue(member.Type, Get(member, target))) + ";",
    };

    /// <summary>Generates the method that reads a list, which all members of that list type share.</summary>
    public string ProtoReadList(ValueType element) =>
        $"internal static List<{element.CSharp}> {ListReader(element)}(ProtoReader reader, List<{element.CSharp}> list) => " +
        $"reader.ReadList(list, static reader => {ProtoValue(element, "default")});";

    /// <summary>
    /// Removes "global::", which has 8 characters: "global::Game.Town" ends in "Game_Town". A
    /// keyword type such as "int" has no such prefix and takes its name from its kind,
    /// "System_Int32".
    /// </summary>
    private static string ListReader(ValueType element) => "Read_System_Collections_Generic_List_" +
        (element.CSharp.StartsWith("global::", StringComparison.Ordinal) ? element.CSharp.Substring(8).Replace('.', '_') : $"System_{element.Kind}");

    /// <summary>
    /// The text for current is what a nested object is read into; list and array elements pass
    /// "default", because they have no earlier value.
    /// </summary>
    private string ProtoValue(ValueType type, string current)
    {
        // The name of the kind becomes part of the method name, as in reader.ReadInt64(), so
        // renaming a value of Kind changes the generated calls. Bytes and enumerations were
        // written as int and need a cast back.
        if (type.Kind is not (Kind.Message or Kind.Struct)) return type.Kind switch
        {
            Kind.Byte or Kind.Enum => $"({type.CSharp})reader.ReadInt32()",
            _ => $"reader.Read{type.Kind}()",
        };
        // Messages are written from the root type downwards, so reading starts at the root's
        // reader too. That one returns the root type, hence the cast when the member is declared
        // as a derived type.
        var root = family.Root(family[type.Contract]);
        var cast = root.Name == type.Contract ? "" : $"({type.CSharp})";
        return $"{cast}Nested_{root.Id}(reader, {current})";
    }

    /// <summary>
    /// Unlike protobuf, this calls the writer of the declared type and not of its root, because the
    /// JSON writer itself passes derived objects on. A null list is left out, but an empty one is
    /// written as an empty array.
    /// </summary>
    public string JsonWrite(Member member)
    {
        var value = Get(member, "value");
        return member.Shape switch
        {
            Shape.Optional => $"if ({value}.HasValue) writer.Write(\"{member.Name}\", {value}.Value);",
            Shape.List or Shape.Array =>
                $"if ({value} is not null) {{ writer.WriteStartArray(\"{member.Name}\"); foreach (var item in {value}) {JsonWriteElement(member)} writer.WriteEndArray(); }}",
            _ => member.Type.Kind switch
            {
                Kind.Message or Kind.Struct => $"writer.Write(\"{member.Name}\", {value}, Write_{family[member.Type.Contract].Id});",
                _ when Converter(member) is { } converter =>
                    $"writer.Write(\"{member.Name}\", {converter.GetWriteString(value, member.Type)});",
                _ => $"writer.Write(\"{member.Name}\", {value});",
            },
        };
    }

    /// <summary>
    /// Relies on the loop variable "item" in the text of JsonWrite. A null message throws, while a
    /// null reference is passed on as null.
    /// </summary>
    private string JsonWriteElement(Member member) => member.Type.Kind switch
    {
        Kind.Message => $"Write_{family[member.Type.Contract].Id}(writer, {Present(member, "item")});",
        Kind.Struct => $"Write_{family[member.Type.Contract].Id}(writer, item);",
        Kind.ByName => $"writer.WriteElement(item?.{member.Type.Value});",
        _ => "writer.WriteElement(item);",
    };

    /// <summary>
    /// The arm for lists of names has to stand before the general ByName arm: it also hands over
    /// the present list, which ReadNames doesn't.
    /// </summary>
    public string JsonRead(Member member, string target) => member switch
    {
        { Shape: Shape.Single } when Converter(member) is { } converter => converter.GetReadString(member, target),
        { Type.Kind: Kind.ByName, Shape: Shape.List } => Set(
            member, target, $"reader.ReadReferences<{member.Type.CSharp}>({target}, \"{member.Name}\", {Get(member, target)})") + ";",
        { Type.Kind: Kind.ByName } => ReadNames(member, target),
        { Shape: Shape.List } => Set(
            member, target, $"reader.ReadList<{member.Type.CSharp}>({Get(member, target)}, static reader => {JsonValue(member.Type, "default")})") + ";",
        { Shape: Shape.Array } => Set(
            member, target, $"reader.ReadArray<{member.Type.CSharp}>(static reader => {JsonValue(member.Type, "default")})") + ";",
        _ => Set(member, target, JsonValue(member.Type, Get(member, target))) + ";",
    };

    /// <summary>
    /// Calls the reader of the declared type, which changes to a derived type itself when the data
    /// names one. A byte is read by ReadByte here, not as an int.
    /// </summary>
    private string JsonValue(ValueType type, string current) => type.Kind switch
    {
        Kind.Message or Kind.Struct => $"Read_{family[type.Contract].Id}(reader, {current})",
        Kind.Enum => $"reader.ReadEnum<{type.CSharp}>()",
        _ => $"reader.Read{type.Kind}()",
    };

    /// <summary>
    /// Generates the statement that asks the context for an object that isn't part of the data, such as the town of a unit.
    /// </summary>
    public static string Ask(Member member, string target)
    {
        var (type, found) = (member.Type.CSharp, WhenFound(member, Found(member.Type.CSharp)));
        // FormatLiteral quotes and escapes the key, so a quotation mark or backslash in it still
        // gives a valid literal.
        if (member.Type.Value is { Length: > 0 } key)
            return $"reader.AskContext<{type}>({target}, \"{member.Name}\", {SymbolDisplay.FormatLiteral(key, quote: true)}, {found});";
        // The outer braces limit the variable "home" to this statement; without them, two such
        // members in one method would declare it twice. They also let TypeEmitter put a condition
        // in front of the whole.
        return $"{{ if (reader.Surroundings is {type} home) {Set(member, target, "home")}; " +
            $"else reader.AskContext<{type}>({target}, \"{member.Name}\", {found}); }}";
    }

    /// <summary>
    /// Null means that the callers' own arms handle the kind.
    /// </summary>
    private static IProtoConverter? Converter(Member member) => member.Type.Kind switch
    {
        Kind.ByName => new ProtoModelConverter(),
        Kind.ByWrappedName => new ProtoModelRefConverter(),
        Kind.ByNumber => new ProtoUnitRefConverter(),
        _ => null,
    };

    /// <summary>
    /// The static lambda can't capture the target, so it gets the object back as "owner".
    /// </summary>
    private static string ReadNames(Member member, string target)
    {
        var items = member.Shape == Shape.List ? $"new List<{member.Type.CSharp}>(found)" : "found";
        return $"reader.ReadReferences<{member.Type.CSharp}>({target}, \"{member.Name}\", static (owner, found) => {WhenOwned(member, items)});";
    }

    public static string WhenFound(Member member, string found) => $"static (owner, id, found) => {WhenOwned(member, found)}";

    // Checks the owner's type, because damaged data can replace the owner by an object of another type, which has no such member.
    public static string WhenOwned(Member member, string value) =>
        $"{{ if (owner is global::{member.Owner} target) {Set(member, "target", value)}; }}";

    // The context returns an object of the type that was asked for, so the cast needs no check.
    public static string Found(string type) => $"Unsafe.As<{type}>(found)";

    /// <summary>
    /// Hidden fields and hidden property getters share one accessor name, so the call looks the
    /// same for both, such as "Getter_Game_Town_Level(value)".
    /// </summary>
    private static string Get(Member member, string target) =>
        member.Get == Access.Direct ? $"{target}.{member.Name}" : $"{Getter(member)}({Argument(member, target)})";

    /// <summary>
    /// Returns an expression without a semicolon, which the callers add.
    /// </summary>
    public static string Set(Member member, string target, string value) =>
        member.Set == Access.Direct ? $"{target}.{member.Name} = {value}" : $"{Setter(member)}({Argument(member, target)}, {value})";

    /// <summary>
    /// A struct goes by reference, or the setter would change a copy. The target must therefore be
    /// a variable.
    /// </summary>
    private static string Argument(Member member, string target) => (member.IsInStruct ? "ref " : "") + target;

    /// <summary>
    /// The throw is part of an expression, so the check fits inside an argument list.
    /// </summary>
    private static string Present(Member member, string item) => $"{item} ?? throw Missing(\"{member.Owner}.{member.Name}\")";

    /// <summary>
    /// Gives the type whose writer starts a message, from where the include fields lead down to the
    /// derived part.
    /// </summary>
    private ModelType Root(Member member) => family.Root(family[member.Type.Contract]);
}
