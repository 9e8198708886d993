/*
 * Drives a town through the story by handing three callbacks to a FollowingPlayer: a side errand,
 * a digging move and an interruption. The errand comes from a list of habits, which share one
 * ClickingPlayer and are asked in a new random order each time. The shuffle, the interruptions and
 * two of the habits draw from one Random, so an extra draw in any of them changes the later
 * choices of a seed.
 */
using ClientTests;
using Game.App.Scenarios.Story;
using Moxa.Content.Playing;
using Moxa.Engine.Input;
using PlaythroughTests.Habits;
using Shared.GameArea.Cats;

namespace PlaythroughTests;

/// <summary>
/// Follows the story, but whenever no screen is open it first does something else that a job, a badge or a bubble offers. The seed decides
/// what. Now and then it presses Escape instead of making the move that the story asks for.
/// </summary>
internal sealed class WanderingPlayer
{
    private const double Distraction = 0.03;

    private readonly TestTown _town;
    private readonly Random _random;
    private readonly FollowingPlayer _pupil;
    private readonly Habit[] _habits;

    public WanderingPlayer(TestTown town, int seed)
    {
        (_town, _random) = (town, new(seed));
        var hand = new ClickingPlayer(town, _ => { });
        _pupil = new(town, seed)
        {
            SideRoad = ChooseSideRoad,
            Digger = new Digger(town, hand.Hand).MakeMove,
            Interrupt = _ => IsDistracted(),
        };
        _habits =
        [
            new OpensGifts(hand), new FinishesBuildings(hand), new CollectsProduce(hand), new TellsChapters(hand), new FillsPosters(hand),
            new OpensPlaces(hand), new CallsAnyCat(hand, _random), new VisitsCats(hand), new Builds(hand), new BuildsOnAWhim(hand, _random),
            new FeedsCats(hand), new PlaysWithCats(hand), new PlaysDungeons(hand), new PlaysHunts(hand),
        ];
    }

    public void PlayUntil(Func<bool> isDone) => _pupil.PlayUntil(isDone);
    public string Describe() => _pupil.Describe();

    /// <summary>
    /// Draws a number at each call. If it is below 0.03, in about 3 calls of 100, Escape is pressed
    /// and the result is true.
    /// </summary>
    private bool IsDistracted()
    {
        if (_random.NextDouble() >= Distraction) return false;
        _town.Press(Key.Escape);
        return true;
    }

    private FollowingPlayer.Move ChooseSideRoad()
    {
        _random.Shuffle(_habits);
        // Select is lazy, so habits after the first one with an errand aren't asked and draw no
        // random numbers. If none has an errand, 120 seconds pass instead.
        return _habits.Select(habit => habit.Choose()).FirstOrDefault(errand => errand is not null) is { } errand
            ? new(errand.Name, () => errand.Run())
            : new("wait", () => _town.Pass(seconds: 120));
    }

    private sealed class CallsAnyCat(ClickingPlayer player, Random random) : Habit(player)
    {
        /// <summary>
        /// The count is checked first, because an empty list has no element to pick.
        /// </summary>
        public override Errand? Choose() => Choices.CatsToCall().ToList() is { Count: > 0 } cats && cats[random.Next(cats.Count)] is var cat
            ? new($"call {cat.Name}", () => OpenCard(cat))
            : null;
    }

    /// <summary>Opens the card of a cat that hasn't introduced itself yet.</summary>
    private sealed class VisitsCats(ClickingPlayer player) : Habit(player)
    {
        public override Errand? Choose() =>
            Area.Cats.FirstOrDefault(IsMute) is { } cat ? new($"visit {cat.Data.Name}", () => OpenCard(cat.Data)) : null;

        /// <summary>
        /// Drops the three letters of the prefix Cat, since CatGreeting lists and marks the cats
        /// without it.
        /// </summary>
        private bool IsMute(Cat cat) =>
            cat.Data.Name[3..] is var name && CatGreeting.Cats.Contains(name) && !Town.Game.IsMarked(CatGreeting.StoryLine + name);
    }

    /// <summary>Buys and upgrades buildings at random, which spends money that the story may need.</summary>
    private sealed class BuildsOnAWhim(ClickingPlayer player, Random random) : Habit(player)
    {
        public override Errand? Choose()
        {
            // ToArray makes a copy, so the shuffle leaves the order in the configuration alone.
            var wishes = Area.Config.Buildings.ToArray();
            random.Shuffle(wishes);
            foreach (var item in wishes)
            {
                var building = Area.Buildings.GetBuildingsByModel(item).FirstOrDefault();
                // An item without a building passes this check and may be bought in its initial
                // state. An existing building is only ever upgraded, so no item is bought twice
                // here.
                if (building is { State.IsUnderConstruction: true } or { IsBlocked: true }) continue;
                var step = building is null ? item.InitialState : building.State.NextUpgrade;
                if (step is null || !Area.CheckRequirements(step.Requirements, step.Price)) continue;
                if (building is not null) return new($"upgrade {item.Name}", () => Upgrade(building));
                // If the ground has no place for the item, the search goes on with the next one.
                if (new Ground(Area).PlaceFor(item) is { } place) return new($"buy {item.Name}", () => Buy(item, place));
            }
            return null;
        }
    }
}
