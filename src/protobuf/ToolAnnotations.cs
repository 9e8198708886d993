namespace Game.Protobuf;

// Attributes for external tools that read the model types. The game writes and reads the same data with and without them.

/// <summary>Gives a member a field number and a converter.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMemberConverterAttribute(int tag, Type converter) : Attribute
{
    public int Tag { get; } = tag;
    public Type Converter { get; } = converter;
}

/// <summary>Marks a method that is used for writing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoSerializeAttribute : Attribute;

/// <summary>Names a type that the tool should leave out.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, AllowMultiple = true)]
public sealed class ProtoExcludeAttribute(Type excludeType) : Attribute
{
    public Type ExcludeType { get; } = excludeType;
}

/// <summary>Names a base type, and the number of the field that holds this type's members in the message of the base type.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ProtoDerivedFromDataAttribute(int tag, Type baseType) : Attribute
{
    public int Tag { get; } = tag;
    public Type BaseType { get; } = baseType;
}

/// <summary>Names the widget with which a form would edit a member.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class JsonSchemaWidgetAttribute(string widget) : Attribute
{
    public string Widget { get; } = widget;
}
