using System.Globalization;
using ClientTests;
using Game.App.Scenarios;

namespace PlaythroughTests;

/// <summary>The story, played in any order. Every cat says all its texts, and no step waits for ever.</summary>
public sealed class WanderingTests
{
    /// <summary>
    /// Selects the first seed, the number of seeds and the chapters to play: <c>MOXA_WANDERERS="FIRST COUNT CHAPTERS" ./test Wandering</c>.
    /// </summary>
    private const string RunVariable = "MOXA_WANDERERS";

    public static TheoryData<int, int> Runs
    {
        get
        {
            int[] run = Environment.GetEnvironmentVariable(RunVariable) is { } numbers
                ? [.. numbers.Split(' ').Select(number => int.Parse(number, CultureInfo.InvariantCulture))]
                : [1, 2, 3];
            var runs = new TheoryData<int, int>();
            foreach (var seed in Enumerable.Range(run[0], run[1])) runs.Add(seed, run[2]);
            return runs;
        }
    }

    [Theory, MemberData(nameof(Runs))]
    public void The_wandering_player_hears_every_text_of_the_story_once(int seed, int chapters)
    {
        using var town = new TestTown(story: true, seed: seed);
        var gossip = new Gossip(town);
        var player = new WanderingPlayer(town, seed);

        player.PlayUntil(() => town.Area.Quests.Any(quest => quest is { IsCollected: true } && quest.Data.Name == $"Chapter{chapters}"));
        var end = town.World.Clock.Time + TimeSpan.FromDays(2).TotalSeconds;
        player.PlayUntil(() => town.World.Clock.Time > end || (!Tutorial.IsActive && !gossip.Untold.Any()));

        Assert.False(Tutorial.IsActive, $"A piece of the story never ends.\n{player.Describe()}");
        Assert.Empty(gossip.Untold);
        gossip.AssertNothingIsLost();
    }
}
