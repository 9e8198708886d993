/*
 * Checks the collection helpers for shuffling, picking, finding extremes and looking things up by
 * type. Seeded generators or a given pointer take the place of chance where an exact result is
 * expected. The small family of types feeds GetSignature and TypedDictionary, where the order of
 * the types decides the order of the results.
 */
using Shared.Utilities;

namespace SharedTests.Platform;

public class CollectionTests
{
    /// <summary>
    /// A partial shuffle has the same first places as a full one with the same seed. The second row
    /// fits swaps from the front, place 0 with 3, 1 with 3 and 2 with 9, which leave 1 and 2 in
    /// places 3 and 9.
    /// </summary>
    [Theory]
    [InlineData(10, new[] { 3, 0, 9, 5, 6, 1, 4, 7, 2, 8 })]
    [InlineData(3, new[] { 3, 0, 9, 1, 4, 5, 6, 7, 8, 2 })]
    public void Shuffles_the_first_places(int part, int[] expected)
    {
        Assert.Equal(expected, Enumerable.Range(0, 10).ToList().Shuffle(new Rand(42), part));
        Assert.Equal(expected.Take(part), Enumerable.Range(0, 10).TakeRandom(new Rand(42), part));
    }

    /// <summary>
    /// Weights 3, 0, 2 have running totals 3, 3, 5: pointer 2 picks index 0, while 3 skips the
    /// weightless item and picks index 2. A pointer equal to the whole total picks the last item.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3, 0, 2 }, 4, 2), InlineData(new[] { 3, 0, 2 }, 2, 0), InlineData(new[] { 3, 0, 2 }, 3, 2)]
    [InlineData(new[] { 0, 5 }, 5, 1)]
    public void A_weighted_pick_takes_the_first_running_total_above_the_number(int[] weights, int pointer, int expected)
    {
        int[] items = [.. Enumerable.Range(0, weights.Length)];
        Assert.Equal(expected, items.RandomWeighted(i => weights[i], pointer));
    }

    [Fact]
    public void Nothing_to_pick_gives_nothing()
    {
        string[] none = [];
        var rand = new Rand(42);
        Assert.Null(none.RandomOrDefault());
        Assert.Null(none.RandomOrDefault(_ => true, rand));
        // A pick from nothing must not use up a number, or later draws from the same generator
        // would change.
        Assert.Equal(new Rand(42).State, rand.State);
        Assert.Null(none.MinByOrDefault(s => s.Length));
        Assert.Null(new[] { "a" }.RandomWeightedOrDefault(_ => 0, 1));
        Assert.Equal("Items weight space is empty",
            Assert.Throws<InvalidOperationException>(() => new[] { "a" }.RandomWeighted(_ => 0, 1)).Message);
    }

    [Fact]
    public void The_first_of_equals_is_the_extreme()
    {
        // Two words share the greatest length and two the smallest, so the results show which of
        // the equals wins.
        string[] words = ["aaaaa", "bbbbbbb", "ccccccc", "ddddd"];
        Assert.Equal("bbbbbbb", words.MaxByOrDefault(s => s.Length));
        Assert.Equal("aaaaa", words.MinByOrDefault(s => s.Length));
        Assert.Equal("c", new[] { "a", "b", "c" }.RandomOrDefault(s => s == "c", new Rand(1)));
    }

    /// <summary>
    /// Tabby reaches ISpotted through IStriped alone, so the signature has to include inherited
    /// interfaces.
    /// </summary>
    private interface ISpotted;
    private interface IStriped : ISpotted;
    private class Animal;
    private sealed class Tabby : Animal, IStriped;

    [Fact]
    public void A_type_is_looked_up_as_itself_then_as_its_interfaces_then_as_its_base_classes()
    {
        Assert.Equal([typeof(Tabby), typeof(IStriped), typeof(ISpotted), typeof(Animal), typeof(object)], typeof(Tabby).GetSignature());

        var names = new TypedDictionary<string>();
        names.Add<object>("thing");
        names.Add<Animal>("animal");
        names.Add<ISpotted>("spotted");
        names.Add<Tabby>("tabby");
        // Adding the same value again for the same type leaves one entry.
        names.Add<Tabby>("tabby");
        Assert.Equal(["tabby", "spotted", "animal", "thing"], names.Get<Tabby>());
        names.Remove<Animal>("animal");
        // Looking up Animal finds nothing registered for Tabby or for ISpotted, which Animal
        // doesn't implement, so the entry for object remains.
        Assert.Equal(["thing"], names.Get<Animal>());
    }
}
