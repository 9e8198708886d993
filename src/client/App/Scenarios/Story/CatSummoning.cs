using Game.App.Scenarios.Actors;
using Game.Managers;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;

namespace Game.App.Scenarios.Story;

/// <summary>Dialogues in the town after certain cats were summoned and their card was closed.</summary>
public static class CatSummoning
{
    public const string StoryLine = "CatSummon_";

    private const string MoonKey = StoryLine + "Moon", IntroKey = MoonKey + "_Intro", EyesKey = MoonKey + "_Eyes";

    private static readonly Speaker[] _moonAndKitty = [Moon, Kitty];

    /// <summary>Whether one of the dialogues with Moon and the Eyes comes next. The main story waits until they have been shown.</summary>
    public static bool IsMoonDialogueDue =>
        !IsTold(MoonKey) && (IsTold(EyesKey) || (IsMoonKnown && !IsTold(IntroKey)));

    /// <summary>
    /// Checks which cats are in town, and not which was just summoned, so that neither a restart nor another story loses a dialogue.
    /// </summary>
    public static IScenarioStep Build(IScenarioScope scope) => Scenario.Parallel(
        When(() => IsMoonKnown).Then(CatMoonFirstTime(scope)),
        Among(CatMonkFirstTime().TellInTown(scope, StoryLine + "Monk"), Monk, Moon),
        Among(CatBatFirstTime().TellInTown(scope, StoryLine + "Bat"), Bat),
        Among(CatElfFirstTime().TellInTown(scope, StoryLine + "Elf"), Elf, Monk));

    public static IScenarioStep CatMonkFirstTime() => Dialogue(
        Monk.Says("summon.reaction.monk_greetings"),
        Monk.Says("summon.reaction.monk_how_can_help"),
        Moon.Says("summon.reaction.monk_finding_arthur"),
        Moon.Says("summon.reaction.monk_build"),
        Monk.Says("summon.reaction.monk_factory"));

    public static IScenarioStep CatBatFirstTime() => Dialogue(
        Bat.Says("summon.reaction.batty_ellipsis"),
        Bat.Says("summon.reaction.batty_wings"),
        Lucky.Says("summon.reaction.batty_lucky_no"),
        Bat.Says("summon.reaction.batty_good"),
        Lucky.Says("summon.reaction.batty_lucky_nice_wings"),
        Bat.Says("summon.reaction.batty_saving_city"),
        Lucky.Says("summon.reaction.batty_lucky_about_that"),
        Bat.Says("summon.reaction.batty_see_you"));

    public static IScenarioStep CatElfFirstTime() => Dialogue(
        Monk.Says("summon.reaction.elf_monk_gi"),
        Elf.Says("summon.reaction.elf_excuse_me"),
        Monk.Says("summon.reaction.elf_monk_elvish"),
        Elf.Says("summon.reaction.elf_real_elves"),
        Elf.Says("summon.reaction.elf_earth_wind"),
        Monk.Says("summon.reaction.elf_monk_listening"),
        Monk.Says("summon.reaction.elf_monk_anatomical_features"),
        Elf.Says("summon.reaction.elf_what_do_you_mean"));

    /// <summary>
    /// The dialogue with the Eyes waits for a hunt with both cats who answer them. That may be days later, so other pieces of the story can
    /// run meanwhile.
    /// </summary>
    public static IScenarioStep CatMoonFirstTime(IScenarioScope scope) => Scenario.Sequence(
        CatMoonIntro().TellInTown(scope, IntroKey),
        scope.Isolate(EvilEyes(), When(AreWitnessesDigging).Then(Appears(Tutorial.HuntHud))).RepeatUntilMarked(EyesKey),
        IsGone(Tutorial.HuntHud).ThenWait(6).If(context => context.IsPresent(Tutorial.HuntHud)),
        EyesAtHome().TellInTown(scope, MoonKey)).If(_ => !IsTold(MoonKey));

    public static IScenarioStep CatMoonIntro() => Dialogue(
        Kitty.Says("tutor.text.t_dialog_moonlight_good_to_see"),
        Moon.Says("tutor.text.t_dialog_thanks_for_observatory"),
        Kitty.Says("tutor.text.t_dialog_safe_now"),
        Moon.Says("tutor.text.t_dialog_feel_the_presence"));

    /// <summary>If the hunt ends before the dialogue, the dialogue comes in the next hunt.</summary>
    public static IScenarioStep EvilEyes() =>
        Tutorial.InsideTreasureHunting(EyesOnBoard().Persist(EyesKey))
            .If(context => context.IsPresent(Tutorial.HuntHud) && AreWitnessesDigging());

    private static IScenarioStep EyesOnBoard() => DialogueOn(Tutorial.HuntHud,
        Speaker.EvilEyes.Says("tutor.text.t_dialog_never_find_others"),
        Lucky.Says("tutor.text.t_dialog_white_eyes"),
        Moon.Says("tutor.text.t_dialog_dont_be_afraid"),
        Speaker.EvilEyes.Says("tutor.text.t_dialog_new_friend"),
        Speaker.EvilEyes.Says("tutor.text.t_dialog_portal_of_evil"));

    private static IScenarioStep EyesAtHome() => Dialogue(
        Kitty.Says("tutor.text.t_dialog_who_it_was"),
        Moon.Says("tutor.text.t_dialog_evil_force"),
        Moon.Says("tutor.text.t_dialog_find_murrlin"),
        Lucky.Says("tutor.text.t_dialog_murrlin_is_a_cat"),
        Moon.Says("tutor.text.t_dialog_proper_cat"),
        Kitty.Says("tutor.text.t_dialog_catch_attention"));

    /// <summary>Waits until all speakers are in town: the player may summon them in any order.</summary>
    private static IScenarioStep Among(IScenarioStep talk, params Speaker[] cats) => When(() => AreInTown(cats)).Then(talk);

    private static bool AreInTown(Speaker[] cats) => Array.TrueForAll(cats, cat => StoryState.HasCat(cat.IconId));

    /// <summary>Whether Moon has introduced herself, perhaps before a restart. Until then she talks with nobody else.</summary>
    private static bool IsMoonKnown => AreInTown(_moonAndKitty)
        && (IsTold(DarknessDispelling.ObservatoryKey) || IsTold(DarknessDispelling.StoryLine));

    private static bool AreWitnessesDigging() => StoryState.IsDigging(Lucky.IconId) && StoryState.IsDigging(Moon.IconId);

    private static bool IsTold(string key) => GameManager.Instance.IsMarked(key);
}
