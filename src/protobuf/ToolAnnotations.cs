namespace Game.Protobuf;

// Notes for tools that read the model types. They change nothing in either format.

/// <summary>A field number together with a converter.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMemberConverterAttribute(int tag, Type converter) : Attribute
{
    public int Tag { get; } = tag;
    public Type Converter { get; } = converter;
}

/// <summary>Marks a method that belongs to writing.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoSerializeAttribute : Attribute;

/// <summary>Names a type to leave out.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, AllowMultiple = true)]
public sealed class ProtoExcludeAttribute(Type excludeType) : Attribute
{
    public Type ExcludeType { get; } = excludeType;
}

/// <summary>Names a base type, and the tag under which this type stands in it.</summary>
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
