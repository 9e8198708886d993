using Game.Protobuf;

namespace Shared.Utilities;

/// <summary>
/// The random number generator for all decisions in the rules (PCG32, XSH-RR). Its state and sequence are saved with the game, so that
/// client and server draw the same numbers.
/// </summary>
[ProtoContract(1)]
public sealed class Rand : ICloneable
{
    private const ulong Increment = 1442695040888963407;
    private const ulong Multiplier = 6364136223846793005;

    // Slightly more than 2^-32. Never correct them: games depend on the resulting numbers.
    private const double DoubleConversion = 2.3283064365387E-10;
    private const decimal DecimalConversion = 0.00000000023283064365387m;

    [ProtoMember(1)] private ulong state;
    [ProtoMember(2)] private ulong sequence;

    public Rand() => Reset();
    public Rand(int state) => Reset(state);
    public Rand(long state) => Reset(state);
    public Rand(ulong state, ulong sequence) => Reset(state, sequence);

    public ulong State => state;
    public ulong Sequence => sequence;

    /// <summary>Seeds the generator from the machine's clock. Only for decisions that the server doesn't repeat.</summary>
    public void Reset() => Reset(DateTime.Now.Ticks);
    public void Reset(int state) => Reset((long)state);
    public void Reset(long state) => Reset(GenerateState((ulong)state), 0);

    public void Reset(ulong state, ulong sequence)
    {
        this.state = state;
        this.sequence = sequence;
    }

    public static ulong GenerateState(ulong value) => value * Multiplier + 9396908728118811419;

    /// <summary>Advances the generator by one step, and returns 32 random bits.</summary>
    public uint Sample()
    {
        var old = state;
        state = old * Multiplier + (sequence == 0 ? Increment : 2 * sequence + 1);
        return uint.RotateRight((uint)(((old >> 18) ^ old) >> 27), (int)(old >> 59));
    }

    /// <summary>A number from 0 up to <paramref name="maxValue"/> exclusive, every one equally likely.</summary>
    public uint Range(uint maxValue)
    {
        if (maxValue == 0) return 0;
        var threshold = (uint)((0x1_0000_0000 - maxValue) % maxValue);
        uint sample;
        do sample = Sample(); while (sample < threshold);
        return sample % maxValue;
    }

    public int Next() => (int)Range(int.MaxValue);

    public int Next(int maxValue)
    {
        if (maxValue < 0) throw new ArgumentOutOfRangeException(nameof(maxValue), maxValue, "Max value must be larger or equal to 0.");
        return (int)Range((uint)maxValue);
    }

    /// <summary>A number from <paramref name="minValue"/> up to <paramref name="maxValue"/> exclusive.</summary>
    public int Next(int minValue, int maxValue)
    {
        if (maxValue < minValue)
            throw new ArgumentOutOfRangeException(nameof(minValue), minValue, "Min value must be smaller than max value.");
        return (int)((uint)minValue + Range((uint)maxValue - (uint)minValue));
    }

    /// <summary>Returns a number from 0 to 1. The 128 largest samples give 1 itself.</summary>
    public float NextFloat() => (float)NextDouble();
    public double NextDouble() => Sample() * DoubleConversion;
    public decimal NextDecimal() => Sample() * DecimalConversion;

    public void NextBytes(byte[] buffer)
    {
        ArgumentNullException.ThrowIfNull(buffer);
        for (var i = 0; i < buffer.Length; i += 4)
        {
            var sample = Sample();
            for (var k = i; k < Math.Min(i + 4, buffer.Length); k++, sample >>= 8) buffer[k] = (byte)sample;
        }
    }

    public Rand Clone() => new(state, sequence);
    object ICloneable.Clone() => Clone();

    public override string ToString() => $"State: {state}, Increment: {(sequence == 0 ? Increment : sequence)}";
}
