namespace Game.Protobuf.Generator;

/// <summary>All model types, and how they derive from each other.</summary>
internal sealed class Family(IEnumerable<ModelType> types)
{
    private readonly Dictionary<string, ModelType> _types = types.ToDictionary(type => type.Name);
    private readonly ILookup<string?, ModelType> _children = types.OrderBy(type => type.Include).ToLookup(type => type.Base);

    public IEnumerable<ModelType> Types => _types.Values.OrderBy(type => type.Key);

    /// <summary>
    /// The element types of all lists. For each, a method is generated that reads a list of whole objects, even if the members store only
    /// the names of their elements.
    /// </summary>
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
    /// The members of a JSON object: those of the type and its base types in one list, sorted by number. If two have the same number,
    /// the derived type's comes first. Private members of a base type only appear in objects of exactly that type.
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
