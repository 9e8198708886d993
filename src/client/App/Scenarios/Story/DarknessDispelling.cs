using Game.App.Scenarios.Actors;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.StoryState;
using static Game.App.Scenarios.TutorialExtensions;

namespace Game.App.Scenarios.Story;

/// <summary>
/// The main tutorial, in four stages. Each but the first begins when its expansion can be unlocked. If the player unlocks the next
/// expansion early, a stage still runs to its end: it skips the guidance for what is already done, but shows all dialogues.
/// </summary>
public static partial class DarknessDispelling
{
    public const string StoryLine = "DarknessDispelling2_";

    /// <summary>Marked when Moon has introduced herself.</summary>
    public const string ObservatoryKey = StoryLine + "Observatory";

    /// <summary>
    /// Marked in every town that began with the tutorial. In other towns, a stage is skipped if the player has already lifted the next
    /// darkness.
    /// </summary>
    private const string Intro = "IntroMovie";

    /// <summary>In seconds. A player who closes a screen earlier hasn't read what is said there.</summary>
    private const double ReadingTime = 1;

    public static IScenarioStep Build(IScenarioScope scope)
    {
        return Scenario.Parallel(
            // The space in " Intro" has to stay, because existing towns have stored the mark with it.
            Stage(1, " Intro",
                Piece(ShowIntro(), Intro),
                Piece(OpenGift(), "Open_Gift"),
                Piece(SummonLucky(), "Summon_Lucky"),
                Piece(FirstAdventure(), "First_Adventure")),
            Stage(2, "TownHall",
                UnlockFocus(2),
                Piece(RestoreTownHall(), "Restore_TownHall"),
                Piece(SecondAdventure(), "Second_Adventure"),
                Piece(SummonBlossom(), "Summon_Blossom"),
                Piece(ThirdAdventure(), "Third_Adventure")),
            Stage(3, "Observatory",
                UnlockFocus(3),
                RestoreObservatory()),
            Stage(4, "TrainingGround",
                UnlockFocus(4),
                Piece(RestoreTrainingGround(), "Restore_TrainingGround"),
                Piece(BuildFoodStorage(), "Build_FoodStorage"))).Persist(StoryLine);

        // Piece has to be the outer step, because it skips a finished stage: isReady would wait for a popup that doesn't come again.
        IScenarioStep Stage(int number, string key, params IScenarioStep[] pieces)
        {
            var chain = Scenario.Sequence(pieces).If(context => !IsDarknessLifted(number + 1) || context.Trace.IsMarked(StoryLine + Intro));
            var isReady = number == 1 ? null : UnlockReady(number).Then(When(() => !CatSummoning.IsMoonDialogueDue));
            return Tutorial.ReportFailure(Piece(scope.Isolate(chain, isReady), key));
        }
    }

    /// <summary>
    /// Waits until a darkness has been lifted. A missing actor alone doesn't prove this: the darkness may not have become an actor yet, or
    /// the town is being destroyed.
    /// </summary>
    public static IScenarioStep UnlockPassed(int darkness) => When(() => IsDarknessLifted(darkness)).Then(IsGone($"Darkness{darkness}"));

    public static IScenarioStep UnlockReady(int darkness) =>
        Scenario.Race(Appears(UnlockButton(darkness)), Appears($"ExpansionPopup{darkness + 1}/TargetCounter"))
            .If(_ => !IsDarknessLifted(darkness));

    public static IScenarioStep UnlockFocus(int darkness)
    {
        var point = $"Darkness{darkness}/PopupPoint";
        return HighlightOnArea(UnlockButton(darkness)).Or(FixCamera(point)).Forever().While(IsInTown).Or(UnlockPassed(darkness))
            .If(_ => !IsDarknessLifted(darkness));
    }

    /// <summary>
    /// The steps of a screen restart whenever the screen opens. This step shows the words until their speaker has been visible long enough
    /// for reading them, and from then on runs the later step.
    /// </summary>
    private static IScenarioStep TellOnce(string speaker, IScenarioStep words, IScenarioStep later)
    {
        var isTold = false;
        var read = Scenario.Delay(ReadingTime).Then(Scenario.Step(_ =>
        {
            isTold = true;
            return Scenario.Never;
        })).WithSlot(Hired(speaker));
        return Scenario.Step(context => (isTold ? later : words.Or(read)).Invoke(context));
    }

    private static string UnlockButton(int darkness) => $"ExpansionPopup{darkness}/UnlockButton";
    private static IScenarioStep Piece(IScenarioStep step, string key) => step.Persist(StoryLine + key);
}
