namespace Game.Protobuf.Generator;

/// <summary>All model types, and who derives from whom.</summary>
internal sealed class Family(IEnumerable<ModelType> types)
{
    private readonly Dictionary<string, ModelType> _types = types.ToDictionary(type => type.Name);
    private readonly ILookup<string?, ModelType> _children = types.OrderBy(type => type.Include).ToLookup(type => type.Base);

    public IEnumerable<ModelType> Types => _types.Values.OrderBy(type => type.Key);

    /// <summary>What the lists of all types hold. A list by itself holds whole records where a member holds their names.</summary>
    public IEnumerable<ValueType> ListElements => Types.SelectMany(type => type.Members)
        .Where(member => member.Shape == Shape.List)
        .Select(member => member.Type.Kind == Kind.ByName ? AsMessage(member.Type) : member.Type)
        .OfType<ValueType>()
        .Distinct();

    public ModelType this[string name] => _types[name];

    public ModelType Root(ModelType type) => type.Base is null ? type : Root(_types[type.Base]);

    public IEnumerable<ModelType> Children(ModelType type) => _children[type.Name];

    public IEnumerable<ModelType> Descendants(ModelType type) =>
        Children(type).SelectMany(child => new[] { child }.Concat(Descendants(child)));

    /// <summary>
    /// The members that a JSON object shows: flat, by number, the derived type's first. What a base type keeps to itself is
    /// only shown by objects of that very type.
    /// </summary>
    public IEnumerable<Member> FlatMembers(ModelType type)
    {
        var members = type.Members.ToList();
        for (var ancestor = type.Base; ancestor is not null; ancestor = _types[ancestor].Base)
            members.AddRange(_types[ancestor].Members.Where(member => !member.IsPrivate));
        return members.OrderBy(member => member.Number);
    }

    private ValueType? AsMessage(ValueType reference) => Types.FirstOrDefault(type => type.CSharp == reference.CSharp) is { } found
        ? new ValueType(Kind.Message, found.CSharp, Contract: found.Name)
        : null;
}
