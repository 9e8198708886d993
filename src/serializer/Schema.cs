using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Game.Protobuf.Generator;

/// <summary>A model type as its annotations describe it.</summary>
/// <param name="Name">The full name, with a dot and no '+' before a nested type.</param>
/// <param name="ClassType">The full name with "+" before a nested type, as JSON contains it.</param>
/// <param name="Include">The field of the base type's message that holds this type's part, 0 for a root type.</param>
/// <param name="References">The members that come from the reader's context, inherited ones too.</param>
internal sealed record ModelType(
    string Name,
    string ClassType,
    int Key,
    bool IsStruct,
    Creation Creation,
    string? Base,
    int Include,
    Seq<Member> Members,
    Seq<Member> References,
    Seq<Callback> Callbacks,
    Seq<Problem> Problems,
    Place Place)
{
    /// <summary>The type's name, in the form that is used within the names of generated members.</summary>
    public string Id => Name.Replace('.', '_');

    public string CSharp => "global::" + Name;
}

internal enum Creation
{
    Abstract,
    New,
    HiddenConstructor,
}

internal sealed record Member(
    string Owner,
    string Name,
    int Number,
    ValueType Type,
    Shape Shape,
    Access Get,
    Access Set,
    bool IsPrivate,
    bool WriteAlways,
    bool IsInStruct);

internal enum Shape
{
    Single,
    Optional,
    List,
    Array,
}

/// <summary>How generated code accesses a member: by its name, or through an <c>UnsafeAccessor</c> if it is hidden.</summary>
internal enum Access
{
    Direct,
    Field,
    BackingField,
    Method,
}

/// <param name="CSharp">The type as it is declared, without the list around it and without a question mark.</param>
/// <param name="Contract">The name of the model type that a message holds.</param>
/// <param name="Value">The member whose value is written for a reference; for an object from the context, its key.</param>
/// <param name="Home">For <c>ByNumber</c> and <c>ByWrappedName</c>: the type of the object that finds the value, such as the town.</param>
internal sealed record ValueType(Kind Kind, string CSharp, string Contract = "", string Value = "", string Home = "");

internal enum Kind
{
    Int32,
    Byte,
    Int64,
    UInt64,
    Boolean,
    String,
    Bytes,
    DateTime,
    TimeSpan,
    Decimal,
    Enum,
    Message,
    Struct,
    ByName,
    ByNumber,
    ByWrappedName,
}

internal sealed record Callback(string Name, bool IsBeforeFields, bool TakesContext, bool IsHidden);

/// <summary>A mistake in the annotations. The message also tells how to correct it.</summary>
internal sealed record Problem(string Message, Place Place);

internal sealed record Place(string File, TextSpan Span, LinePositionSpan Lines)
{
    // All places are equal, so that a class which moves down a line doesn't cause its serializer to be generated again.
    public bool Equals(Place? other) => other is not null;
    public override int GetHashCode() => 0;

    public static Place Of(ISymbol symbol)
    {
        var location = symbol.Locations[0];
        return new Place(location.SourceTree?.FilePath ?? "", location.SourceSpan, location.GetLineSpan().Span);
    }

    public Location ToLocation() => Location.Create(File, Span, Lines);
}
