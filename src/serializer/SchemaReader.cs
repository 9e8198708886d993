/*
 * Turns one annotated class or struct into a ModelType, which holds plain values and no symbols.
 * Read is the entry point and is meant to run once per instance, since the mistakes it meets pile
 * up in _problems. A mistake doesn't stop the reading: the member concerned becomes null and is
 * dropped, and the rest is still checked, so the user sees the problems together. ReadMember sorts
 * a member's type by shape and kind, and Finish, which ReadReference uses too, decides how
 * generated code can reach it.
 */
using Microsoft.CodeAnalysis;

namespace Game.Protobuf.Generator;

/// <summary>Reads the annotations of one model type and finds what is wrong with them.</summary>
internal sealed class SchemaReader(INamedTypeSymbol type)
{
    // Both display formats leave out the question mark after a nullable class, because it makes no difference to the written data.
    private static readonly SymbolDisplayFormat _qualified = SymbolDisplayFormat.FullyQualifiedFormat;
    /// <summary>
    /// Gives "Game.Town" where _qualified gives "global::Game.Town". Owner, Contract and Base use
    /// this form, so they can be compared with ModelType.Name.
    /// </summary>
    private static readonly SymbolDisplayFormat _name = _qualified.WithGlobalNamespaceStyle(SymbolDisplayGlobalNamespaceStyle.Omitted);

    /// <summary>
    /// Filled by Report throughout Read and copied into the result at its end.
    /// </summary>
    private readonly List<Problem> _problems = [];

    public ModelType Read()
    {
        var isStruct = type.TypeKind == TypeKind.Struct;
        // 0 stands for a missing tag, here and in the checks below.
        var include = Tag(type, "ProtoInclude");
        var parent = isStruct ? null : ContractBase(type);
        if (!IsReachable(type)) Report(type, "is hidden from the serializer. Make it, and the types around it, internal or public");
        if (parent is null && include != 0)
            Report(type, "has an include tag, but its base class is no model type. Remove one or annotate the other");
        // Members and derived types share the field numbers of one message: 1 to 99 belong to
        // members, the rest to derived types. A missing tag is 0 and is caught here as well.
        // Whether a sibling has the same number can't be seen from one type; SerializerGenerator
        // compares them.
        if (parent is not null && include < 100)
            Report(type, $"derives from {parent.Name}: give it [ProtoInclude(n)] with a number from 100 on that no other type derived from {parent.Name} has");

        // GetMembers returns what this type declares itself; inherited members belong to the model
        // of the base type. ToList makes ReadMember run once, since the list is gone through twice
        // below and each run would report its problems again.
        var members = type.GetMembers().Where(member => Tag(member, "ProtoMember") != 0).Select(ReadMember).OfType<Member>().ToList();
        foreach (var twins in members.GroupBy(member => member.Number).Where(group => group.Count() > 1))
            Report(type, $"has two members with the number {twins.Key}: {string.Join(" and ", twins.Select(twin => twin.Name))}. Give the new one a number that was never used");

        // The order of the arguments matters: FindCreation, ReadReference and ReadCallback can
        // still report problems, so _problems must be copied after them. Seq copies its items at
        // once, which runs the lazy queries at their place in this list.
        return new ModelType(
            type.ToDisplayString(_name),
            ClassType(type),
            Tag(type, "ProtoContract"),
            isStruct,
            FindCreation(),
            parent?.ToDisplayString(_name),
            include,
            new Seq<Member>(members.OrderBy(member => member.Number)),
            new Seq<Member>(Ancestry(type).SelectMany(ancestor => ancestor.GetMembers()).Where(member => Has(member, "ProtoReference")).Select(ReadReference).OfType<Member>()),
            new Seq<Callback>(type.GetMembers().OfType<IMethodSymbol>().Where(method => Has(method, "ProtoDeserialize") || Has(method, "ProtoDeserialized")).Select(ReadCallback)),
            new Seq<Problem>(_problems),
            Place.Of(type));
    }

    /// <summary>
    /// A struct counts as Abstract because no object has to be made for it: its value exists from
    /// the start.
    /// </summary>
    private Creation FindCreation()
    {
        if (type.IsAbstract || type.TypeKind == TypeKind.Struct) return Creation.Abstract;
        var constructor = type.InstanceConstructors.FirstOrDefault(constructor => constructor.Parameters.IsEmpty);
        if (constructor is null)
            Report(type, "has no constructor without parameters, with which a reader could make one. Add one; it may be private");
        // "new T()" doesn't compile while a required member is unset, even an inherited one. Such
        // a type is made through the constructor's accessor instead, although its constructor may
        // be visible.
        var isRequired = Ancestry(type).SelectMany(ancestor => ancestor.GetMembers())
            .Any(member => member is IPropertySymbol { IsRequired: true } or IFieldSymbol { IsRequired: true });
        return constructor is not null && IsVisible(constructor) && !isRequired ? Creation.New : Creation.HiddenConstructor;
    }

    private Member? ReadMember(ISymbol member)
    {
        var number = Tag(member, "ProtoMember");
        if (number is < 0 or >= 100) return Fail(member, "needs a number from 1 to 99. Numbers from 100 on are for derived types");
        var declared = TypeOf(member);
        // Takes off one layer: "int[]" gives int and Array, "int?" gives int and Optional.
        // "byte[]" stays whole, as it is one value of the kind Bytes. The element of a
        // List<List<int>> is a list again, which Classify doesn't know, so it is refused below.
        var (element, shape) = declared switch
        {
            IArrayTypeSymbol { ElementType: var item } when item.SpecialType != SpecialType.System_Byte => (item, Shape.Array),
            INamedTypeSymbol { Name: "List", TypeArguments: [var item] } => (item, Shape.List),
            INamedTypeSymbol { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T, TypeArguments: [var item] } =>
                (item, Shape.Optional),
            _ => (declared, Shape.Single),
        };
        // Refuses three cases: an unknown type, a value that needs a home object but stands in a
        // list, array or nullable, and a nullable struct with a contract.
        if (Classify(element) is not { } value || value.Home != "" && shape != Shape.Single
            || value.Kind == Kind.Struct && shape == Shape.Optional)
            return Fail(member, $"is a {declared.ToDisplayString()}, which can't be written. Use a number, a text, a time, an enumeration, a type with [ProtoContract], or a List or array of those");
        if (type.TypeKind == TypeKind.Struct && value.Kind is Kind.ByName or Kind.ByNumber or Kind.ByWrappedName)
            return Fail(member, "refers to an object that may arrive later, when a value has long been copied. Make the type a class");

        // Can't be null, because Read picks members by the tag of this same annotation.
        var annotation = Annotation(member, "ProtoMember")!;
        var always = annotation.NamedArguments.Any(argument => argument is { Key: "WriteAlways", Value.Value: true });
        return Finish(member, number, value, shape, always);
    }

    /// <summary>
    /// The type isn't classified, because the object comes from the context and isn't part of the
    /// data. Value holds the key to ask with, and stays empty if the annotation gives none.
    /// </summary>
    private Member? ReadReference(ISymbol member)
    {
        var key = Annotation(member, "ProtoReference") is { ConstructorArguments: [{ Value: string given }] } ? given : "";
        return Finish(member, 0, new ValueType(Kind.ByName, TypeOf(member).ToDisplayString(_qualified), Value: key), Shape.Single, false);
    }

    /// <summary>
    /// Chooses the access for reading and for setting separately. A visible readonly field, for
    /// example, is read directly but set through an accessor.
    /// </summary>
    private Member? Finish(ISymbol member, int number, ValueType value, Shape shape, bool always)
    {
        Access? get, set;
        if (member is IFieldSymbol field)
        {
            get = IsVisible(field) ? Access.Direct : Access.Field;
            set = IsVisible(field) && !field.IsReadOnly ? Access.Direct : Access.Field;
        }
        else
        {
            var property = (IPropertySymbol)member;
            // An automatic property has a field that belongs to it; a computed one has none.
            var isStored = property.ContainingType.GetMembers().OfType<IFieldSymbol>()
                .Any(candidate => SymbolEqualityComparer.Default.Equals(candidate.AssociatedSymbol, property));
            get = property.GetMethod is not { } getter ? null : IsVisible(getter) ? Access.Direct : Access.Method;
            // An init setter can't be called after construction in plain C#, so it counts as a
            // method for an accessor. Without a setter, the stored field is set; a computed
            // property without a setter leaves null and is reported below.
            set = property.SetMethod is { } setter ? IsVisible(setter) && !setter.IsInitOnly ? Access.Direct : Access.Method
                : isStored ? Access.BackingField
                : null;
        }
        if (get is null || set is null)
            return Fail(member, "can't be both read and set. Give it a getter and a setter; they may be private");
        // Owner is the declaring type, which for an inherited reference is not the type being
        // read.
        return new Member(
            member.ContainingType.ToDisplayString(_name), member.Name, number, value, shape, get.Value, set.Value,
            member.DeclaredAccessibility == Accessibility.Private, always, member.ContainingType.TypeKind == TypeKind.Struct);
    }

    private Callback ReadCallback(IMethodSymbol method)
    {
        // The two annotations differ by one letter: ProtoDeserialize runs before the members are
        // read, ProtoDeserialized is for afterwards. A method with both counts as the first.
        var isBeforeFields = Has(method, "ProtoDeserialize");
        if (method.Parameters.Length > 1 || method.IsStatic)
            Report(method, "can only take the read's context, or nothing, and can't be static");
        return new Callback(method.Name, isBeforeFields, method.Parameters.Length == 1, !IsVisible(method));
    }

    /// <summary>
    /// Null means that the type can't be written. A converter is looked for before the contract, so
    /// a class with both is written as a reference and not as a message. TimeSpan is compared by
    /// name because it has no SpecialType.
    /// </summary>
    private static ValueType? Classify(ITypeSymbol type)
    {
        var name = type.ToDisplayString(_qualified);
        Kind? simple = type.SpecialType switch
        {
            SpecialType.System_Int32 => Kind.Int32,
            SpecialType.System_Byte => Kind.Byte,
            SpecialType.System_Int64 => Kind.Int64,
            SpecialType.System_UInt64 => Kind.UInt64,
            SpecialType.System_Boolean => Kind.Boolean,
            SpecialType.System_String => Kind.String,
            SpecialType.System_Decimal => Kind.Decimal,
            SpecialType.System_DateTime => Kind.DateTime,
            _ when type is IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Byte } => Kind.Bytes,
            _ when name == "global::System.TimeSpan" => Kind.TimeSpan,
            _ when type.TypeKind == TypeKind.Enum => Kind.Enum,
            _ => null,
        };
        if (simple is { } kind) return new ValueType(kind, name);

        // The annotation may also stand on an interface of the type; base classes aren't searched.
        var converter = new[] { type }.Concat(type.AllInterfaces)
            .Select(candidate => Annotation(candidate, "ProtoConverter")).FirstOrDefault(found => found is not null);
        if (converter is { ConstructorArguments: [{ Value: string member }] })
        {
            if (!type.IsValueType) return new ValueType(Kind.ByName, name, Value: member);
            // A struct reference is recognized by a constructor that takes a key and a home
            // object. With (long, Town) it becomes ByNumber, with (string, Town) ByWrappedName,
            // and Home is Town in both cases.
            var made = ((INamedTypeSymbol)type).InstanceConstructors.FirstOrDefault(constructor => constructor.Parameters is
                [{ Type.SpecialType: SpecialType.System_Int64 or SpecialType.System_String }, { Type.IsReferenceType: true }]);
            if (made is not { Parameters: [var key, var home] }) return null;
            var known = key.Type.SpecialType == SpecialType.System_Int64 ? Kind.ByNumber : Kind.ByWrappedName;
            return new ValueType(known, name, Value: member, Home: home.Type.ToDisplayString(_qualified));
        }
        return Has(type, "ProtoContract")
            ? new ValueType(type.IsValueType ? Kind.Struct : Kind.Message, name, Contract: type.ToDisplayString(_name))
            : null;
    }

    private Member? Fail(ISymbol member, string problem)
    {
        Report(member, problem);
        return null;
    }

    /// <summary>
    /// Puts the symbol's name before the text and a full stop after it, so the text must continue a
    /// sentence and not end one.
    /// </summary>
    private void Report(ISymbol symbol, string problem) =>
        _problems.Add(new Problem($"{symbol.ToDisplayString()} {problem}.", Place.Of(symbol)));

    private static ITypeSymbol TypeOf(ISymbol member) => member is IFieldSymbol field ? field.Type : ((IPropertySymbol)member).Type;

    /// <summary>
    /// Skips base classes without a contract: if C derives from B and B from A, and B alone has
    /// none, C's parent is A. Returns null when the chain ends.
    /// </summary>
    private static INamedTypeSymbol? ContractBase(INamedTypeSymbol type) =>
        type.BaseType is null || Has(type.BaseType, "ProtoContract") ? type.BaseType : ContractBase(type.BaseType);

    /// <summary>
    /// Starts with the type itself and ends with object.
    /// </summary>
    private static IEnumerable<INamedTypeSymbol> Ancestry(INamedTypeSymbol? type)
    {
        for (; type is not null; type = type.BaseType) yield return type;
    }

    /// <summary>
    /// Gives "Game.Town+Wall" for a nested type, where _name gives "Game.Town.Wall".
    /// </summary>
    private static string ClassType(INamedTypeSymbol type) =>
        type.ContainingType is { } outer ? $"{ClassType(outer)}+{type.Name}" : type.ToDisplayString(_name);

    /// <summary>
    /// Generated code is part of the same project but of an unrelated class, so internal is enough
    /// and protected isn't.
    /// </summary>
    private static bool IsVisible(ISymbol symbol) =>
        symbol.DeclaredAccessibility is Accessibility.Public or Accessibility.Internal or Accessibility.ProtectedOrInternal;

    /// <summary>
    /// A public type inside a private one is hidden too, so the containing types are checked up to
    /// the outermost.
    /// </summary>
    private static bool IsReachable(INamedTypeSymbol? type) => type is null || IsVisible(type) && IsReachable(type.ContainingType);

    private static bool Has(ISymbol symbol, string annotation) => Annotation(symbol, annotation) is not null;

    /// <summary>
    /// Returns 0 if the annotation is missing or its first argument is no int.
    /// </summary>
    private static int Tag(ISymbol symbol, string annotation) =>
        Annotation(symbol, annotation) is { ConstructorArguments: [{ Value: int tag }, ..] } ? tag : 0;

    /// <summary>
    /// Compares the name and namespace as text, so the generator needs no reference to the library
    /// that declares the annotations.
    /// </summary>
    private static AttributeData? Annotation(ISymbol symbol, string name) => symbol.GetAttributes().FirstOrDefault(
        attribute => attribute.AttributeClass is { } found && found.Name == name + "Attribute" && found.ContainingNamespace.ToDisplayString() == "Game.Protobuf");
}
