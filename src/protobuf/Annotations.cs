namespace Game.Protobuf;

/// <summary>
/// Makes a type serializable. The tag is the type's key, by which generated code finds its reader and writer. The key is never written.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class ProtoContractAttribute(int tag) : Attribute
{
    public int Tag { get; } = tag;
}

/// <summary>On a derived type: the number of the field that holds this type's members in the message of its base type.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class ProtoIncludeAttribute(int tag) : Attribute
{
    public int Tag { get; } = tag;
}

/// <summary>Marks a field or property that is written: in protobuf under this number, and in JSON under its name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMemberAttribute(int tag) : Attribute
{
    public int Tag { get; } = tag;

    /// <summary>Whether zero and false are written, too. Needed where a new object starts with another value.</summary>
    public bool WriteAlways { get; init; }
}

/// <summary>Marks a member that isn't written. A reader sets it to an object from its context.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoReferenceAttribute(string? key = null) : Attribute
{
    /// <summary>The key under which the context knows the object. If null, it is the simple name of the member's type.</summary>
    public string? Key { get; } = key;
}

/// <summary>
/// An object of this type is written as the value of only one of its members, which is named here. For a class, this value is the key by
/// which the reader's context finds the object. A struct is created from the value and an object of the context, such as the town.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Interface)]
public sealed class ProtoConverterAttribute(string value) : Attribute
{
    public string Value { get; } = value;
}

/// <summary>Marks a method that runs before an object's first field is read, with the reader's context.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoDeserializeAttribute : Attribute;

/// <summary>Marks a method that runs once everything has been read. The methods of inner objects run first.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoDeserializedAttribute : Attribute;
