/*
 * Pins the exact numbers that Rand draws, because saved games depend on them. Most checks start
 * from a fresh generator with seed 42, so the kinds of draw can be compared with the raw samples
 * listed for that seed. Other checks compare State to see whether a call moved the generator on.
 */
using Game.Protobuf;
using Shared.Utilities;

namespace SharedTests.Platform;

public class RandTests
{
    /// <summary>
    /// Only fills the parameter of the longer Take when the draw needs no generator; nothing is
    /// drawn from it.
    /// </summary>
    private static readonly Rand _none = new(0UL, 0);

    [Theory]
    [InlineData(0, 9396908728118811419, new uint[] { 3308539156, 2446277621, 2609120922, 608551482 })]
    [InlineData(42, 18436213097750395005, new uint[] { 4138366253, 1000924085, 4032714687, 3385078566 })]
    public void A_seed_gives_its_numbers(int seed, ulong state, uint[] samples)
    {
        var rand = new Rand(seed);
        Assert.Equal(state, rand.State);
        Assert.Equal(samples, Take(4, rand.Sample));
        Assert.Equal(new Rand((long)seed).State, new Rand(seed).State);
    }

    [Fact]
    public void Every_kind_of_draw_gives_the_numbers_that_saved_games_rely_on()
    {
        // The first sample, 4138366253, less int.MaxValue is 1990882606, while the second is small
        // enough to stay as it is.
        Assert.Equal([1990882606, 1000924085, 1885231040], Take(3, Seeded().Next));
        Assert.Equal([53, 85, 87, 66, 16, 60, 84, 72, 93, 48], Take(10, Seeded(), r => r.Next(100)));
        Assert.Equal([5, 2, -4, -4, 0, 5, 5, -4, 2, 2], Take(10, Seeded(), r => r.Next(-5, 6)));
        // The second sample, 1000924085, is missing here: a draw may skip samples and so cost more
        // than one step.
        Assert.Equal([1138366253, 1032714687, 385078566, 2798369216, 2653218160, 1787594172], Take(6, Seeded(), r => r.Range(3000000000)));
        Assert.Equal([0x3F76AA75, 0x3E6EA38F, 0x3F705E58], Take(3, Seeded(), r => BitConverter.SingleToInt32Bits(r.NextFloat())));
        Assert.Equal([0x3FEED54EA5A0000D, 0x3FCDD471DA80000D], Take(2, Seeded(), r => BitConverter.DoubleToInt64Bits(r.NextDouble())));
        Assert.Equal(0.96353847836144422084911m, Seeded().NextDecimal());

        var bytes = new byte[5];
        Seeded().NextBytes(bytes);
        // Four bytes come from the first sample, lowest first, and the fifth is the lowest byte of
        // the second.
        Assert.Equal([0x2D, 0x75, 0xAA, 0xF6, 0xB5], bytes);
        Assert.Equal("08FDF0C3B6A1C4A5EDFF01", Convert.ToHexString(ProtoSerializer.Instance.Serialize(Seeded())));
    }

    [Fact]
    public void A_draw_without_a_choice_costs_no_step()
    {
        var rand = Seeded();
        // An empty range returns its lower bound, and the calls that throw below leave the state
        // alone as well.
        Assert.Equal((5, 0, 0u), (rand.Next(5, 5), rand.Next(0), rand.Range(0)));
        Assert.Equal(Seeded().State, rand.State);
        Assert.Throws<ArgumentOutOfRangeException>("maxValue", () => rand.Next(-1));
        Assert.Throws<ArgumentOutOfRangeException>("minValue", () => rand.Next(2, 1));
        Assert.Equal(Seeded().State, rand.State);
        // A range of one can only give 0 but still takes a step.
        Assert.Equal(0u, rand.Range(1));
        Assert.NotEqual(Seeded().State, rand.State);
    }

    [Fact]
    public void A_copy_gives_the_same_numbers_independently()
    {
        var rand = new Rand(1, 7);
        var copy = rand.Clone();
        var numbers = Take(3, copy.Next);
        Assert.Equal("State: 1, Increment: 7", rand.ToString());
        Assert.Equal(numbers, Take(3, rand.Next));
        // One step multiplies the state by the constant and adds twice the increment plus one: 2 *
        // 7 + 1 = 15.
        Assert.Equal(6364136223846793005UL + 15, Stepped(new Rand(1, 7)).State);
    }

    private static Rand Seeded() => new(42);
    private static Rand Stepped(Rand rand) { rand.Sample(); return rand; }
    private static T[] Take<T>(int count, Func<T> draw) => Take(count, _none, _ => draw());
    private static T[] Take<T>(int count, Rand rand, Func<Rand, T> draw) => [.. Enumerable.Range(0, count).Select(_ => draw(rand))];
}
