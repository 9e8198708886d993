/*
 * Checks the darkness over land that isn't unlocked yet: how it lifts in the view when an
 * expansion is bought, and that strolling cats mostly keep out of it. The first test pays for the
 * current expansion, unlocks it, starts the fading and then stops the clock at several moments to
 * read the thickness of the mist. The second only asks the cats' action for places and doesn't let
 * them walk.
 */
using System.Numerics;
using Game.Gameboard;
using Game.Gameboard.Ai;
using Game.Gameboard.Cats;
using Moxa.Engine.Drawing;
using Shared.GameArea.Area;

namespace ClientTests;

public sealed class DarknessTests
{
    [Fact]
    public void Unlocking_an_expansion_thins_the_darkness_over_the_next()
    {
        using var town = new TestTown();
        var expansions = town.Area.ExpansionManager;
        var first = expansions.Current!;
        var (darkness, next) = (first.GetDarknessObject()!, first.Next!.GetDarknessObject()!);
        Assert.Equal((0.7f, 1f), (Thickness(darkness), Thickness(next)));

        // The price has to be paid before the command that unlocks the land.
        first.ConsumeItems(first.Data.UnlockAmount);
        town.Do(new Expansion.Unlock());
        darkness.SetIntensity(DarknessObject.Intensity.None, immediately: false);
        town.Run(seconds: 0.8);
        // After 0.8 seconds about half of the 0.7 is gone. Only then does the next darkness thin
        // from 1 to 0.7, and the old object is destroyed at the end.
        Assert.InRange(Thickness(darkness), 0.3f, 0.4f);
        Assert.Contains(town.Playing(), clip => clip?.Name == "sounds/DarknessLift");
        town.Run(seconds: 1.6);
        Assert.InRange(Thickness(next), 0.7f, 0.99f);
        Assert.Contains(town.Playing(), clip => clip?.Name == "sounds/OpenNewArea");
        Assert.True(darkness.IsAlive);
        town.Run(seconds: 1.6);
        Assert.Equal(0.7f, Thickness(next));
        Assert.False(darkness.IsAlive);
        Assert.Null(first.GetDarknessObject());
    }

    [Fact]
    public void Cats_seldom_stroll_into_the_mist()
    {
        using var town = TestTown.Settled(days: 1);
        var mist = town.Area.ExpansionManager.Expansions.Select(land => land.GetDarknessObject()).OfType<DarknessObject>()
            .SelectMany(darkness => darkness.Squares).ToArray();
        // Fifty places for each cat, so that chance evens out. Up to one in twenty may lie within
        // 2 units of a dark square.
        var places = town.View.Cats.SelectMany(cat => Enumerable.Range(0, 50).Select(_ => Stroll(cat))).ToArray();
        var hidden = places.Count(place => mist.Any(square => Vector2.Distance(square, new(place.X, place.Z)) < 2));
        Assert.InRange(hidden, 0, places.Length / 20);

        static Vector3 Stroll(CatObject cat)
        {
            cat.AiCore.GetAction<AiWalkToRandomNavMeshPosition>().GetPosition(out var place);
            return place;
        }
    }

    /// <summary>
    /// Rounded to three places, so that the tests can compare with 0.7 exactly.
    /// </summary>
    private static float Thickness(DarknessObject darkness) => MathF.Round(darkness.Object.InChildren<Mist>()!.Thickness, 3);
}
