/*
 * Pins integer division and multiplication that round with halves going up, checking the int and
 * long overloads against the same expected values.
 */
using Shared.Utilities;

namespace SharedTests.Platform;

public class MathExtensionTests
{
    /// <summary>
    /// One decimal digit decides: -255 / 100 counts as -2.5 and gives -2, where the full -2.55
    /// would give -3.
    /// </summary>
    [Theory]
    [InlineData(5, 2, 3), InlineData(-5, 2, -2), InlineData(7, 2, 4), InlineData(-7, 2, -3), InlineData(249, 100, 2)]
    [InlineData(-255, 100, -2), InlineData(2, 3, 1), InlineData(-1, 3, 0), InlineData(2449, 1000, 2)]
    [InlineData(2_000_000_000, 1000, 2_000_000)]
    public void Divides_and_rounds_by_one_digit_more(int num, int denum, int expected)
    {
        Assert.Equal(expected, MathExtension.DivideAndRound(num, denum));
        Assert.Equal(expected, MathExtension.DivideAndRound((long)num, denum));
    }

    /// <summary>
    /// Halves go up here too, so 1.5 gives 2 but -1.5 gives -1.
    /// </summary>
    [Theory]
    [InlineData(3, 0.5, 2), InlineData(-3, 0.5, -1), InlineData(7, 0.1, 1), InlineData(1, 0.4999, 0), InlineData(100, 1.005, 100)]
    [InlineData(10, 1.15, 12), InlineData(30, 0.15, 5), InlineData(1000, 0.0015, 2), InlineData(1_500_000, 1.5, 2_250_000)]
    public void Multiplies_and_rounds(int num, double factor, int expected)
    {
        Assert.Equal(expected, MathExtension.MultiplyAndRound(num, factor));
        Assert.Equal(expected, MathExtension.MultiplyAndRound((long)num, factor));
    }
}
