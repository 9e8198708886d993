using System.Reflection;

namespace PlaythroughTests;

/// <summary>The client throws <see cref="Random.Shared"/>, which offers no seed: this sets the state that it keeps for a thread.</summary>
internal static class SharedDice
{
    public static void Seed(int seed)
    {
        _ = Random.Shared.Next();       // A thread gets its generator with its first throw.
        var generator = Random.Shared.GetType().GetField("t_random", BindingFlags.Static | BindingFlags.NonPublic)!.GetValue(null)!;
        var source = new Random(seed);
        foreach (var word in generator.GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic))
            word.SetValue(generator, (ulong)source.NextInt64());
    }
}
