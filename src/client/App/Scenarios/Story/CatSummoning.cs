using Game.App.Scenarios.Actors;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;

namespace Game.App.Scenarios.Story;

/// <summary>What the town has to say when certain cats have come, once their card has closed.</summary>
public static class CatSummoning
{
    public const string StoryLine = "CatSummon_";

    private const string Box = "CatViewPopup/GiftBox";

    public static IScenarioStep Build(IScenarioScope scope)
    {
        var moon = Once(CatMoonFirstTime(), "Moon");
        var loop = Scenario.Loop(NewCatTrigger(), GetPopupCatName, Tutorial.BackInTown())
            .AddCase(Monk.IconId, Once(CatMonkFirstTime(), "Monk"))
            .AddCase(Moon.IconId, moon)
            .AddCase(Bat.IconId, Once(CatBatFirstTime(), "Bat"))
            .AddCase(Elf.IconId, Once(CatElfFirstTime(), "Elf"));
        // Her summon comes only once, and the Eyes are a part of the main story: a restart in between mustn't lose them.
        var resumeMoon = moon.If(context => StoryState.HasCat(Moon.IconId) && !context.Trace.IsMarked(DarknessDispelling.StoryLine));
        return resumeMoon.And(loop).Persist(StoryLine);

        IScenarioStep Once(IScenarioStep reaction, string cat) =>
            Tutorial.BackInTown().Then(reaction).Isolate(scope).Persist(StoryLine + cat);
    }

    /// <summary>A box has been opened on the card. The box of the pass before doesn't count.</summary>
    public static IScenarioStep NewCatTrigger() => IsGone(Box).Then(Appears(Box), Appears("CatViewPopup/BtnFindCat"));

    public static string? GetPopupCatName(IScenarioContext context) => StoryState.CatOnCard;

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

    /// <summary>The Eyes come in the next hunt, which may be in another session: the greeting is told only once.</summary>
    public static IScenarioStep CatMoonFirstTime() => CatMoonIntro().Persist(StoryLine + "Moon_Intro").Then(EvilEyes());

    public static IScenarioStep CatMoonIntro() => Dialogue(
        Kitty.Says("tutor.text.t_dialog_moonlight_good_to_see"),
        Moon.Says("tutor.text.t_dialog_thanks_for_observatory"),
        Kitty.Says("tutor.text.t_dialog_safe_now"),
        Moon.Says("tutor.text.t_dialog_feel_the_presence"));

    public static IScenarioStep EvilEyes() =>
        Tutorial.InsideTreasureHunting(EyesOnBoard()).ThenWait(6).Then(Tutorial.BackInTown(), EyesAtHome());

    private static IScenarioStep EyesOnBoard() => Dialogue(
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
}
