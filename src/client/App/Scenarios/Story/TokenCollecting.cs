/*
 * Tells a story in dialogues, driven by how often the token popup has shown King Arthur. Build
 * runs two things side by side: a loop that marks each arrival through GetTokenCatName, and a
 * sequence in which each part waits until the stored count is high enough. The stored marks are
 * the only link between them.
 */
using Game.App.Scenarios.Actors;
using Game.UI.CatsUi;
using Moxa.Engine;
using Shared.Platform.Scenarios;
using static Game.App.Scenarios.Actors.ScenarioExtensions;
using static Game.App.Scenarios.Story.Speaker;

namespace Game.App.Scenarios.Story;

/// <summary>A story in six parts. Each time that tokens of the cat King Arthur arrive, the next part is shown.</summary>
public static class TokenCollecting
{
    public const string StoryLine = "TokenCollecting_";
    /// <summary>
    /// Serves both as the actor whose appearance counts as an arrival and as the key under which
    /// GetTokenCatName finds the shown item.
    /// </summary>
    public const string Token = "TokenPopup/CatopediaItem";

    /// <summary>
    /// Has to equal the model name that GetTokenCatName reads, since the parts wait for the mark
    /// composed from it.
    /// </summary>
    private const string Arthur = "CatKingArthur";

    public static IScenarioStep Build(IScenarioScope scope)
    {
        // The position decides when a part is told and under which key it is stored, so reordering
        // would mismatch the marks of existing towns. The ordinals in the method names play no
        // role here.
        IScenarioStep[] parts =
            [FirstArthurToken(), ThirdArthurToken(), FifthArthurToken(), SeventhArthurToken(), NinthArthurToken(), EleventhArthurToken()];
        // Arrivals are counted apart from the parts shown: tokens may arrive while a part still waits, or just before the game is closed.
        var count = Scenario.Loop(Appears(Token), GetTokenCatName, IsGone(Token));
        // The third part has index 2: it waits for a count of 3 and is stored as
        // "TokenCollecting_CatKingArthur_3". If three arrivals have piled up, the parts follow one
        // another without waiting for new tokens.
        var tell = parts.Select((part, index) =>
            When(() => StoryState.TimesMarked(StoryLine + Arthur) > index).Then(part.TellInTown(scope, $"{StoryLine}{Arthur}_{index + 1}")));
        return count.And(Scenario.Sequence(tell));
    }

    /// <summary>Marks that the token popup shows a cat, and returns how often it has shown this cat so far.</summary>
    public static (string? Cat, int Count) GetTokenCatName(IScenarioContext context)
    {
        // Any missing link in this chain gives null. The mark is then the bare story line, for
        // which no part waits.
        var cat = context.GetValueOrDefault<SceneObject>(Token)?.Get<CatopediaItem>()?.Content?.Model?.Name;
        // Each cat is counted under its own name, but only Arthur's count moves the story on.
        return (cat, context.Trace.Mark(StoryLine + cat));
    }

    /// <summary>
    /// Like the other parts, holds only the lines; Build adds the waiting and the mark.
    /// </summary>
    public static IScenarioStep FirstArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.first.lucky_where_from_fog"),
        Moon.Says("dream.reaction.arthur.first.moon_balance"),
        Moon.Says("dream.reaction.arthur.first.moon_complacent"),
        Moon.Says("dream.reaction.arthur.first.moon_chase_us"),
        Lucky.Says("dream.reaction.arthur.first.lucky_eyes"),
        Moon.Says("dream.reaction.arthur.first.moon_other_cats"));

    public static IScenarioStep ThirdArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.third.lucky_plan"),
        Kitty.Says("dream.reaction.arthur.third.kitty_find_arthur"),
        Kitty.Says("dream.reaction.arthur.third.kitty_find_murrlin"),
        Moon.Says("dream.reaction.arthur.third.moon_old_cat"),
        Lucky.Says("dream.reaction.arthur.third.lucky_catsplanation"),
        Moon.Says("dream.reaction.arthur.third.moon_ellipsis"));

    /// <summary>
    /// Told at the third arrival, despite its name. It is the only part in which EvilEyes speaks.
    /// </summary>
    public static IScenarioStep FifthArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.fifth.lucky_progress"),
        EvilEyes.Says("dream.reaction.arthur.fifth.evil_your_doom"),
        Lucky.Says("dream.reaction.arthur.fifth.lucky_well"),
        EvilEyes.Says("dream.reaction.arthur.fifth.evil_planned"),
        Lucky.Says("dream.reaction.arthur.fifth.lucky_angry"),
        EvilEyes.Says("dream.reaction.arthur.fifth.evil_doom"));

    public static IScenarioStep SeventhArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.seventh.lucky_evil"),
        Kitty.Says("dream.reaction.arthur.seventh.kitty_find_arthur"),
        Lucky.Says("dream.reaction.arthur.seventh.lucky_destroy"),
        Lucky.Says("dream.reaction.arthur.seventh.lucky_murrlin"),
        Kitty.Says("dream.reaction.arthur.seventh.kitty_little_cat"));

    public static IScenarioStep NinthArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.ninth.lucky_way"),
        Lucky.Says("dream.reaction.arthur.ninth.lucky_purrsuasive"),
        Moon.Says("dream.reaction.arthur.ninth.moon_paws"),
        Lucky.Says("dream.reaction.arthur.ninth.lucky_impussible"));

    /// <summary>
    /// The last part, told at the sixth arrival. Later arrivals have no dialogue left to start.
    /// </summary>
    public static IScenarioStep EleventhArthurToken() => Dialogue(
        Lucky.Says("dream.reaction.arthur.eleventh.lucky_ask"),
        Kitty.Says("dream.reaction.arthur.eleventh.kitty_catland"),
        Lucky.Says("dream.reaction.arthur.eleventh.lucky_head"),
        Lucky.Says("dream.reaction.arthur.eleventh.lucky_wisdom"),
        Kitty.Says("dream.reaction.arthur.eleventh.kitty_desire"));
}
