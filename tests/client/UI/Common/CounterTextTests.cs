/*
 * Pins how FormatCounterText shortens an amount: further digits are cut off, not rounded, so 1999
 * gives 1.99K, and each K stands for a thousand. The negative amount stays in full.
 */
using Game.UI.Common;

namespace ClientTests;

public sealed class CounterTextTests
{
    [Theory]
    [InlineData(-1500, "-1500"), InlineData(0, "0"), InlineData(999, "999"), InlineData(1000, "1K"), InlineData(1001, "1K")]
    [InlineData(1050, "1.05K"), InlineData(1999, "1.99K"), InlineData(10_000, "10K"), InlineData(99_999, "99.9K")]
    [InlineData(100_000, "100K")]
    [InlineData(1_234_567, "1.23KK"), InlineData(3_000_000_000, "3KKK"), InlineData(5_000_000_000, "5KKK")]
    public void An_amount_is_cut_to_three_digits(long amount, string text) => Assert.Equal(text, amount.FormatCounterText());
}
