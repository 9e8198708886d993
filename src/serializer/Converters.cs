namespace Game.Protobuf.Generator;

/// <summary>Generates code for a member that refers to an object, and is written as one plain value.</summary>
internal interface IProtoConverter
{
    /// <summary>Returns the statement that reads the value, and sets the member when the context has found the object.</summary>
    string GetReadString(Member member, string target);

    /// <summary>Returns the expression that converts the member to the value to write.</summary>
    string GetWriteString(string value, ValueType type);

    Kind GetFieldType();
}

/// <summary>A record of the design data is written as its name, by which the context finds it.</summary>
internal sealed class ProtoModelConverter : IProtoConverter
{
    public string GetReadString(Member member, string target)
    {
        var found = MemberCode.WhenFound(member, MemberCode.Found(member.Type.CSharp));
        return $"reader.ReadReference<{member.Type.CSharp}>({target}, \"{member.Name}\", {found});";
    }

    public string GetWriteString(string value, ValueType type) => $"{value}?.{type.Value}";
    public Kind GetFieldType() => Kind.String;
}

/// <summary>A <c>ModelRef</c> is written as its name, and created with the database in the context.</summary>
internal sealed class ProtoModelRefConverter : IProtoConverter
{
    public string GetReadString(Member member, string target)
    {
        var assign = MemberCode.WhenOwned(member, $"new {member.Type.CSharp}(key, {MemberCode.Found(member.Type.Home)})");
        return $"{{ var key = reader.Read{GetFieldType()}(); " +
            $"reader.AskContext<{member.Type.Home}>({target}, \"{member.Name}\", (owner, id, found) => {assign}); }}";
    }

    public string GetWriteString(string value, ValueType type) => $"{value}.{type.Value}";
    public Kind GetFieldType() => Kind.String;
}

/// <summary>A <c>UnitRef</c> is written as its id, and created with the town in the context.</summary>
internal sealed class ProtoUnitRefConverter : IProtoConverter
{
    public string GetReadString(Member member, string target)
    {
        var type = member.Type;
        var atOnce = MemberCode.Set(member, target, $"new {type.CSharp}(id, home)");
        var later = MemberCode.WhenFound(member, $"new {type.CSharp}(id, {MemberCode.Found(type.Home)})");
        return $"{{ var id = reader.Read{GetFieldType()}(); if (reader.Surroundings is {type.Home} home) {atOnce}; " +
            $"else reader.AskContext<{type.Home}>({target}, \"{member.Name}\", {later}, id); }}";
    }

    public string GetWriteString(string value, ValueType type) => $"{value}.{type.Value}";
    public Kind GetFieldType() => Kind.Int64;
}
