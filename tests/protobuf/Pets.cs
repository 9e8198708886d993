/*
 * Gives the reading tests a small family of models whose hooks leave a trace. A Home registers
 * itself in the context before its members are read, its pets ask the context for it, and the
 * hooks that run after reading add lines to PetContext.Log in the order they are called.
 * PetContext answers requests for known keys at once and keeps the others until Arrives is called
 * with their key. The hooks cast the context, so a Home or a Pet can be read with a PetContext
 * only.
 */
using Game.Protobuf;
using Shared.Models;

namespace ProtobufTests;

/// <summary>Small model classes that note what the serializer does.</summary>
[ProtoContract(1)]
internal sealed class Home
{
    [ProtoMember(1)] public List<Pet> Pets { get; set; } = [];
    [ProtoMember(2)] public Toy?[]? Toys { get; set; }
    [ProtoMember(3)] public List<Toy>? Favourites { get; set; }

    /// <summary>
    /// Runs before the pets are read. If it ran later, they would ask for "Home" before the context
    /// knows it.
    /// </summary>
    [ProtoDeserialize]
    private void Deserialize(IProtoContext context) => context.SetReference(nameof(Home), this);

    [ProtoDeserialized]
    private void Deserialized(IProtoContext context) => ((PetContext)context).Log.Add($"Home of {Pets.Count}");
}

[ProtoContract(2)]
internal class Pet
{
    [ProtoReference] public Home? Home { get; private set; }
    [ProtoMember(1)] public string? Name { get; set; }
    [ProtoMember(2)] public Toy? Toy { get; set; }

    /// <summary>
    /// Runs for derived pets as well, after their own hook: a dog called Rex logs "Dog Rex" and
    /// then "Pet Rex".
    /// </summary>
    [ProtoDeserialized]
    private void Deserialized(IProtoContext context) => ((PetContext)context).Log.Add($"Pet {Name}");
}

/// <summary>
/// The member numbers start at 1 again, as in Pet. They don't collide, because the dog's own
/// members are nested in field 100 of the pet's message.
/// </summary>
[ProtoContract(3)]
[ProtoInclude(100)]
internal sealed class Dog : Pet
{
    [ProtoMember(1)] public Pet? Friend { get; set; }
    [ProtoMember(2)] public Toy? Bone { get; set; }

    [ProtoDeserialized]
    private void Initialize(IProtoContext context) => ((PetContext)context).Log.Add($"Dog {Name}");
}

[ProtoContract(7)]
[ProtoInclude(101)]
internal sealed class Parrot : Pet
{
    [ProtoMember(1)] public string? Word { get; set; }
    [ProtoMember(2)] public string? Answer { get; set; }
}

/// <summary>
/// A Toy is a Model, so a member that refers to one stores its name and gets the object from the
/// context.
/// </summary>
[ProtoContract(4)]
internal sealed class Toy : Model
{
    [ProtoMember(1)] public string Name { get; set; } = "";
}

/// <summary>
/// Without the property target, the attributes would belong to the constructor's parameters and not
/// to the properties.
/// </summary>
[ProtoContract(5)]
internal readonly record struct Collar([property: ProtoMember(1)] int Size, [property: ProtoMember(2)] string Colour);

/// <summary>All members are private or protected, and the serializer reaches them anyway.</summary>
[ProtoContract(6)]
internal sealed class Hedgehog
{
    private Hedgehog()
    {
    }

    public Hedgehog(Collar collar, params IEnumerable<Hedgehog> young)
    {
        Collar = collar;
        _young = [.. young];
    }

    /// <summary>
    /// Neither this readonly field nor the Collar property without a setter can be assigned by
    /// ordinary code after construction.
    /// </summary>
    [ProtoMember(1)] private readonly List<Hedgehog> _young = [];
    [ProtoMember(2)] public required string Name { get; init; }
    [ProtoMember(3)] public Collar Collar { get; }
    /// <summary>
    /// The setter caps the age: Ages(12) would leave 10.
    /// </summary>
    [ProtoMember(4)] public int Age { get; private set => field = Math.Min(value, 10); }

    public Hedgehog Ages(int years)
    {
        Age = years;
        return this;
    }
}

[ProtoContract(8)]
internal sealed class Sitter
{
    /// <summary>
    /// Comes from the context under the key "Ball" and isn't written, whereas Brought is written as
    /// a name.
    /// </summary>
    [ProtoReference("Ball")] public Toy? Ball { get; private set; }
    [ProtoMember(1)] public ModelRef<Toy> Brought { get; set; }
}

/// <summary>References to unknown toys wait until the test adds them.</summary>
internal sealed class PetContext(params string[] toys) : IProtoContext
{
    /// <summary>
    /// Toys that can be found from the start. ToDictionary throws if a name is given twice.
    /// </summary>
    private readonly Dictionary<string, object?> _known = toys.ToDictionary(name => name, object? (name) => new Toy { Name = name });
    private readonly List<(string Key, Action<object?> Answer)> _waiting = [];

    public List<string> Log { get; } = [];

    public void GetReference<T>(Type type, string key, Action<T?> setter) where T : class
    {
        // A key that is known with a null value is answered with null and doesn't wait. A value of
        // another type makes the cast throw.
        if (_known.TryGetValue(key, out var found)) setter((T?)found);
        else _waiting.Add((key, value => setter((T?)value)));
    }

    /// <summary>
    /// Doesn't answer requests that already wait for the key; Arrives does that.
    /// </summary>
    public void SetReference(string key, object? value) => _known[key] = value;

    public void Arrives(string name)
    {
        _known[name] = new Toy { Name = name };
        // Answers are called in the order of the requests. They stay in the list, so a second
        // arrival of the same name would call them again with the new toy.
        foreach (var (_, answer) in _waiting.Where(waiting => waiting.Key == name)) answer(_known[name]);
    }
}

internal sealed record ToyBox(Toy Toy) : IModelDatabase
{
    public string ModelVersion => "1";

    /// <summary>
    /// Knows a single toy and returns null for any other name, or if T isn't a type the toy has.
    /// </summary>
    public T? GetModel<T>(string name) where T : class => name == Toy.Name ? Toy as T : null;
    public void GetModel<T>(string key, Action<T?> setter) where T : class => setter(GetModel<T>(key));
}
