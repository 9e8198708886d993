namespace Shared.Utilities;

/// <summary>Rounds prices, costs, amounts and percentages to integers, with the same result on every machine.</summary>
/// <remarks>
/// Only the first decimal place counts, and a tie goes up: 2.5 gives 3, but -2.5 and -2.59 both give -2.
/// <see cref="Math.Round(double)"/> would give other prices.
/// </remarks>
public static class MathExtension
{
    public static int DivideAndRound(int num, int denum, int sig = 10) => (int)DivideAndRound((long)num, denum, sig);

    public static long DivideAndRound(long num, long denum, int sig = 10)
    {
        var quotient = (double)num / denum;
        var scaled = (double)(num * sig / denum);
        var (low, high) = (Math.Floor(quotient), Math.Ceiling(quotient));
        return (long)(scaled - low * sig < high * sig - scaled ? low : high);
    }

    public static int MultiplyAndRound(int num, double denum, int sig = 1000) => (int)MultiplyAndRound((long)num, denum, sig);

    public static long MultiplyAndRound(long num, double denum, int sig = 1000)
    {
        // Keep the order of the factors: another one gives different doubles, and so different prices.
        var scaled = (long)(sig * denum * num);
        return DivideAndRound(scaled, sig, 10);
    }
}
