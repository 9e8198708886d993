/*
 * Writes small models from Pets.cs, reads them back and checks how objects are created, filled and
 * connected. Most tests go through ReadBack, which runs the same case with bytes or JSON,
 * depending on the format. The PetContext passed in decides which references are known during
 * reading, and a later call of Arrives supplies the missing ones, so the tests can look at an
 * object before and after. The remaining tests use ProtoReader, the accessors of ProtoUtils or a
 * generated list reader directly.
 */
using System.Reflection;
using Game.Protobuf;
using Shared.Models;

namespace ProtobufTests;

/// <summary>How objects are read, which is the same in both formats.</summary>
public class ReadingTests
{
    /// <summary>
    /// Uses the GeneratedSerializer that has readers for the models of these tests, and not the
    /// shared ProtoSerializer.Instance.
    /// </summary>
    private static readonly ProtoSerializer _serializer = new(new GeneratedSerializer());

    public static TheoryData<string> Formats => ["protobuf", "JSON"];

    /// <summary>
    /// Writes the object by its run-time type but reads it as T, which may be a base class. The
    /// result is a new object unless one is passed to be filled.
    /// </summary>
    private static T? ReadBack<T>(string format, object written, PetContext context, T? into = null) where T : class => format == "JSON"
        ? _serializer.DeserializerFromJson(_serializer.SerializeAsJson(written), into, context)
        : _serializer.Deserialize(_serializer.Serialize(written), into, context);

    [Theory, MemberData(nameof(Formats))]
    public void Inner_objects_are_ready_before_outer_ones(string format)
    {
        var context = new PetContext();
        var home = ReadBack<Home>(format, new Home { Pets = [new Dog { Name = "Rex", Friend = new Pet { Name = "Tom" } }, new Pet { Name = "Kitty" }] }, context)!;

        // Tom is a member of Rex and so is finished first. Rex then logs twice, first from the
        // hook of Dog and then from that of Pet. The home comes last, when both of its pets are in
        // the list.
        Assert.Equal(["Pet Tom", "Dog Rex", "Pet Rex", "Pet Kitty", "Home of 2"], context.Log);
        Assert.All(home.Pets, pet => Assert.Same(home, pet.Home));
    }

    [Theory, MemberData(nameof(Formats))]
    public void An_object_is_filled_in_place_unless_another_kind_was_written(string format)
    {
        var context = new PetContext();
        var (dog, pet) = (new Dog { Friend = new Pet { Name = "Tom" } }, new Pet { Name = "Kitty" });
        var friend = dog.Friend;

        // The friend is written without a name, so the existing friend is kept as an object and
        // remains Tom.
        Assert.Same(dog, ReadBack<Pet>(format, new Dog { Name = "Rex", Friend = new Pet() }, context, dog));
        Assert.Equal(("Rex", friend, "Tom"), (dog.Name, dog.Friend, dog.Friend!.Name));
        // A Pet can't become a Dog, so a new object is returned and the one passed in isn't
        // touched.
        Assert.IsType<Dog>(ReadBack(format, new Dog { Name = "Rex" }, context, pet));
        Assert.Equal("Kitty", pet.Name);
    }

    [Theory, MemberData(nameof(Formats))]
    public void A_reference_that_is_resolved_late_is_set_on_the_right_object(string format)
    {
        var context = new PetContext();
        var pet = ReadBack<Pet>(format, new Dog { Toy = new Toy { Name = "ball" } }, context)!;
        Assert.Null(pet.Toy);

        // The reading is long finished here. The setter that waits in the context still has to
        // hold the dog that was returned.
        context.Arrives("ball");
        Assert.Equal("ball", pet.Toy?.Name);
    }

    [Theory, MemberData(nameof(Formats))]
    public void Private_and_protected_members_are_read(string format)
    {
        var hedgehog = new Hedgehog(new Collar(3, "red"), new Hedgehog(default) { Name = "Ida" }) { Name = "Ivo" }.Ages(4);

        // Hedgehog doesn't define equality, so the bytes stand for the object. They contain the
        // private list, the collar and the age of 4, which is below the cap of 10.
        Assert.Equal(_serializer.Serialize(hedgehog), _serializer.Serialize(ReadBack<Hedgehog>(format, hedgehog, new PetContext())!));
    }

    [Theory, MemberData(nameof(Formats))]
    public void A_wrapped_name_comes_back_with_its_database_and_a_reference_by_its_own_key(string format)
    {
        var context = new PetContext("Ball");
        var toys = new ToyBox(new Toy { Name = "Mouse" });
        // Only the name "Mouse" is written. The wrapper needs the database to find the toy, and it
        // is looked up under this key.
        context.SetReference(nameof(IModelDatabase), toys);

        var sitter = ReadBack<Sitter>(format, new Sitter { Brought = new Toy { Name = "Mouse" } }, context)!;

        Assert.Same(toys.Toy, sitter.Brought.Value);
        Assert.Equal("Ball", sitter.Ball?.Name);
    }

    [Fact]
    public void A_peek_leaves_the_reader_where_it_was()
    {
        var bytes = _serializer.Serialize(new Pet { Name = "Tom", Toy = new() { Name = "Ball" } });
        var reader = new ProtoReader(bytes, bytes.Length, null);
        // Tuple elements are evaluated from left to right, so the header is read before the string
        // that follows it.
        Assert.Equal((1, "Tom"), (reader.ReadFieldHeader(), reader.ReadString()));
        // The peek returns the next number, 2, while FieldNumber still names the field that was
        // read last.
        Assert.Equal((2, 1), (reader.PeekFieldHeader(), reader.FieldNumber));
        // At the end of the data a peek returns 0.
        Assert.Equal((2, "Ball", 0), (reader.ReadFieldHeader(), reader.ReadString(), reader.PeekFieldHeader()));
    }

    [Fact]
    public void Accessors_built_at_run_time_reach_hidden_members()
    {
        var (hedgehog, type) = (new Hedgehog(default) { Name = "Spike" }, typeof(Hedgehog));
        var young = type.GetField("_young", BindingFlags.NonPublic | BindingFlags.Instance)!;
        ProtoUtils.GetSetter<Hedgehog, int>(type.GetProperty(nameof(Hedgehog.Age))!)(hedgehog, 3);
        // Replaces the readonly list with one that contains the hedgehog itself. The getter below
        // must therefore lead back to the same object and its age of 3.
        ProtoUtils.GetSetter<Hedgehog, List<Hedgehog>>(young)(hedgehog, [hedgehog]);

        Assert.Equal(3, Assert.Single(ProtoUtils.GetGetter<Hedgehog, List<Hedgehog>>(young)(hedgehog)).Age);
        // Accessors exist for fields and properties; a method is refused as soon as the setter is
        // requested.
        Assert.Throws<NotSupportedException>(() => ProtoUtils.GetSetter<Hedgehog, int>(type.GetMethod(nameof(Hedgehog.Ages))!));
    }

    [Fact]
    public void A_list_by_itself_adds_to_what_it_holds()
    {
        var bytes =
            _serializer.Serialize(new Home { Pets = [new Pet { Name = "Tom" }, new Dog { Name = "Rex" }, new Pet { Name = "Ida" }] });
        var reader = new ProtoReader(bytes, bytes.Length, new PetContext());
        // The list reader expects the header of the first element to be read already. It then goes
        // on through the repeated headers of the others by itself.
        reader.ReadFieldHeader();
        List<Pet> pets = [new() { Name = "Kitty" }, new() { Name = "Mo" }];

        Assert.Same(pets, GeneratedSerializer.Read_System_Collections_Generic_List_ProtobufTests_Pet(reader, pets));
        Assert.Equal(["Kitty", "Mo", "Tom", "Rex", "Ida"], pets.Select(pet => pet.Name));
    }

    [Fact]
    public void A_list_of_references_waits_for_the_last_and_keeps_its_order()
    {
        // Only "b" can be resolved while reading; "a", "c" and "never" have to wait.
        var context = new PetContext("b");
        var home = ReadBack<Home>("protobuf", new Home
        {
            Toys = [new Toy { Name = "a" }, new Toy { Name = "b" }, new Toy { Name = "c" }],
            Favourites = [new Toy { Name = "b" }, new Toy { Name = "never" }],
        }, context)!;

        context.Arrives("c");
        // In this format the array isn't assigned until its last element is there: "b" and "c" are
        // known, but "a" is missing. For the same reason Favourites stays null, as "never" doesn't
        // arrive.
        Assert.Null(home.Toys);
        context.Arrives("a");
        Assert.Equal(["a", "b", "c"], home.Toys!.Select(toy => toy!.Name));
        Assert.Null(home.Favourites);
    }

    [Fact]
    public void Json_shows_the_references_that_are_known_and_adds_the_others()
    {
        var context = new PetContext("b");
        var home = _serializer.DeserializerFromJson<Home>("""{"Toys":["a","b","c"],"Favourites":["c","b"]}""", null, context);
        // Unlike the binary format, JSON assigns the array at once with what is known.
        Assert.Equal(["b"], home.Toys!.Select(toy => toy!.Name));

        context.Arrives("c");
        context.Arrives("a");
        Assert.Equal(["a", "b", "c"], home.Toys!.Select(toy => toy!.Name));
        // The array keeps the order of the text although "c" arrived before "a". The list was
        // written as c, b but appends late elements, so it ends as b, c.
        Assert.Equal(["b", "c"], home.Favourites!.Select(toy => toy.Name));
    }

    [Fact]
    public void What_was_asked_before_the_kind_was_known_reaches_the_final_object()
    {
        var context = new PetContext();
        // The toy is requested while the object is still a plain Pet, and the type name that
        // follows turns it into a Dog. The pending answer has to move on to that Dog.
        var pet =
            _serializer.DeserializerFromJson<Pet>("""{"Toy":"ball","__classType":"ProtobufTests.Dog","Name":"Rex"}""", null, context);

        context.Arrives("ball");
        Assert.Equal("ball", Assert.IsType<Dog>(pet).Toy?.Name);
    }

    [Fact]
    public void A_late_reference_is_not_set_on_an_object_that_has_replaced_its_owner()
    {
        var context = new PetContext();
        // Two messages in a row are read as one, so the Dog is replaced by a Parrot after it has
        // asked for its bone. The JSON below does the same by naming Friend twice.
        byte[] twoKinds =
            [.. _serializer.Serialize(new Dog { Bone = new Toy { Name = "bone" } }), .. _serializer.Serialize(new Parrot())];
        const string TwoFriends =
            """{"__classType":"ProtobufTests.Dog","Friend":{"__classType":"ProtobufTests.Dog","Bone":"bone"},"Friend":{"__classType":"ProtobufTests.Parrot"}}""";
        Pet?[] pets = [_serializer.Deserialize<Pet>(twoKinds, null, context), _serializer.DeserializerFromJson<Dog>(TwoFriends, null, context).Friend];

        context.Arrives("bone");
        // Answer has the number 2 in Parrot, as Bone has in Dog. Both members must stay null when
        // the bone arrives for the dog that is gone.
        Assert.All(pets, pet => Assert.Equal((null, null), (Assert.IsType<Parrot>(pet).Word, ((Parrot)pet).Answer)));
    }

    /// <summary>
    /// A repeated field has no way to express a missing element, so the error names the owner and
    /// the member.
    /// </summary>
    [Fact]
    public void An_element_that_is_missing_is_named_and_not_written() =>
        Assert.Contains("Home.Pets", Assert.Throws<InvalidOperationException>(() => _serializer.Serialize(new Home { Pets = [null!] })).Message, StringComparison.Ordinal);

    /// <summary>
    /// Home is requested for every pet, even if the text is empty, and without a context there is
    /// nothing to ask.
    /// </summary>
    [Fact]
    public void A_reference_without_a_context_says_which_member_needs_one() =>
        Assert.Contains("Pet.Home", Assert.Throws<InvalidOperationException>(() => _serializer.DeserializerFromJson<Pet>("{}")).Message,
            StringComparison.Ordinal);
}
