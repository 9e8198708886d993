using System.Globalization;
using ClientTests;
using Game.Protobuf;

namespace PlaythroughTests;

public sealed class MonkeyTests
{
    /// <summary>Selects another run, such as one that has failed: <c>MOXA_MONKEY="DAYS SEED INPUTS" ./test Monkey</c>.</summary>
    private const string RunVariable = "MOXA_MONKEY";

    public static TheoryData<int, int, int> Runs =>
        Environment.GetEnvironmentVariable(RunVariable)?.Split(' ') is [var days, var seed, var inputs]
            ? new() { { Number(days), Number(seed), Number(inputs) } }
            : new() { { 0, 1, 600 }, { 3, 2, 600 }, { 30, 3, 600 } };

    [Theory, MemberData(nameof(Runs))]
    public void A_player_who_clicks_anywhere_breaks_nothing(int days, int seed, int inputs) => Play(days, seed, inputs);

    [Fact]
    public void A_seed_plays_the_same_game_again() =>
        Assert.Equal(Play(days: 3, seed: 4, inputs: 150), Play(days: 3, seed: 4, inputs: 150));

    /// <returns>The last steps, and the final state of the game: the town, and the places of its cats.</returns>
    private static string Play(int days, int seed, int inputs)
    {
        // In a town that was played before, the story only introduces new things, so half of the seeds play without the story.
        using var town = new TestTown(days: days, story: days == 0 || seed % 2 == 0, hasStore: true, seed: seed);
        var monkey = new Monkey(town, seed);
        try { monkey.Play(inputs); }
        catch (Exception e)
        {
            throw new InvalidOperationException($"{RunVariable}=\"{days} {seed} {inputs}\" fails {monkey.Describe()}", e);
        }
        var (game, serializer) = (town.Game.Context, ProtoSerializer.Instance);
        return monkey.Describe() + serializer.SerializeAsJson(game.Player.GameArea) + serializer.SerializeAsJson(game.LocalState);
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
