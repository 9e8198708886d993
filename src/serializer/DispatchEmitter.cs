/*
 * Builds the C# source of GeneratedSerializer, the TypeModel that ProtoSerializer looks up by
 * name. Emit writes the tables that map types to keys and names to types, then one pair of
 * switches for protobuf and one for JSON, and last a list reader for each element type. The
 * switches call methods named Write_ and Read_ with the root type's Id, so those names must match
 * the generated readers and writers.
 */
using System.Security.Cryptography;
using System.Text;

namespace Game.Protobuf.Generator;

/// <summary>Generates the tables of all types, the switches from a type's key to its reader and writer, and the readers of lists.</summary>
internal sealed class DispatchEmitter(Family family)
{
    /// <summary>
    /// A type missing from the table gets key -1, which no case matches, so the switches end in
    /// InvalidKey.
    /// </summary>
    public string Emit() => new CodeText()
        .Line("internal sealed partial class GeneratedSerializer : TypeModel")
        .Line("{")
        .Line("private static readonly Dictionary<Type, int> KeyTypes = new()")
        .Line("{")
        .Lines(family.Types.Select(type => $"[typeof({type.CSharp})] = {type.Key},"))
        .Line("};")
        .Line()
        .Line("private static readonly Dictionary<string, Type> TypeNames = new()")
        .Line("{")
        .Lines(family.Types.Select(type => $"[\"{type.Name}\"] = typeof({type.CSharp}),"))
        .Line("};")
        .Line()
        .Line("public override int GetKeyImpl(Type type) => KeyTypes.TryGetValue(type, out var key) ? key : -1;")
        .Line()
        .Line("public override Type ResolveType(string typeName) =>")
        .Line("    TypeNames.TryGetValue(typeName, out var type) ? type : throw new ArgumentException(\"Could not resolve type: \" + typeName);")
        .Line()
        .Line($"public override string GetSchema() => \"{Fingerprint()}\";")
        .Lines(Dispatch("ProtoWriter", "ProtoReader"))
        .Lines(Dispatch("JsonProtoWriter", "JsonProtoReader"))
        .Line()
        .Lines(family.ListElements.Select(new MemberCode(family).ProtoReadList))
        .Line("}")
        .ToString();

    /// <summary>A type and all that derive from it are written and read as their topmost base type.</summary>
    private IEnumerable<string> Dispatch(string writer, string reader)
    {
        // The caller passes the key of the object's exact class, so each case must list the whole
        // family. A root with key 1 and descendants 4 and 7 gives "case 1 or 4 or 7".
        var roots = family.Types.Where(type => type.Base is null)
            .Select(root => (Root: root, Keys: string.Join(" or ", new[] { root }.Concat(family.Descendants(root)).Select(type => type.Key))))
            .ToList();
        // Casting null to a struct would throw, so the generated reader starts from default when
        // there is no existing value. A class simply passes the null on.
        return
        [
            "",
            $"public override void Serialize(int key, object value, {writer} writer)",
            "{",
            "switch (key)",
            "{",
            .. roots.Select(found => $"case {found.Keys}: Write_{found.Root.Id}(writer, ({found.Root.CSharp})value); break;"),
            "default: throw InvalidKey(key);",
            "}",
            "}",
            "",
            $"public override object Deserialize(int key, object value, {reader} reader)",
            "{",
            "switch (key)",
            "{",
            .. roots.Select(found => $"case {found.Keys}: return Read_{found.Root.Id}(reader, {(found.Root.IsStruct ? "value is null ? default : " : "")}({found.Root.CSharp})value);"),
            "default: throw InvalidKey(key);",
            "}",
            "}",
        ];
    }

    private string Fingerprint()
    {
        // Types come sorted by key, so the order in which they were found doesn't matter, but the
        // order of the members does. Renaming or renumbering a member changes the result.
        var schema = string.Join("\n", family.Types.Select(type =>
            $"{type.Name} {type.Key} {type.Base} {type.Include} {string.Join(" ", type.Members.Select(member => $"{member.Number} {member.Name} {member.Shape} {member.Type}"))}"));
        using var hash = SHA256.Create();
        // Sixteen bytes of the hash give 24 characters, none of which needs escaping inside the
        // generated string literal.
        return Convert.ToBase64String(hash.ComputeHash(Encoding.UTF8.GetBytes(schema)), 0, 16);
    }
}
