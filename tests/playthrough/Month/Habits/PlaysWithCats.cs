using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.UI.Minigames;
using Shared.GameArea.Cats.Minigame;

namespace PlaythroughTests.Habits;

/// <summary>Answers a cat's bubble, and looks for what it has lost.</summary>
public sealed class PlaysWithCats(ClickingPlayer player) : Habit(player)
{
    /// <summary>A cat may run off or hide behind a house: a game gets one try, and the player doesn't insist.</summary>
    private readonly HashSet<Minigame> _tried = [];

    public override Errand? Choose() => Town.View.Cats.FirstOrDefault(IsAsking) is { } cat
        ? new($"play {cat.Unit.CurrentMinigame!.Data.Name}", () => Play(cat))
        : null;

    private bool IsAsking(CatObject cat) =>
        cat is { Unit.CurrentMinigame: { } game, IsAdsIndicatorVisible: false } && !_tried.Contains(game) && Town.BubbleOf(cat) is not null;

    private bool Play(CatObject cat)
    {
        var (game, scenario) = (cat.Unit.CurrentMinigame!, cat.MinigameObject.Session!.Scenario);
        _tried.Add(game);
        if (!ClickBubble(cat)) return false;
        if (scenario is MinigameSearchScenario search && Hand.Wait(() => Town.Shown<MinigameSearchPopup>() is { IsOpened: true }))
        {
            for (var click = 0; click < 12 && Town.Game.Minigames.IsSearching; click++)
                Hand.Click(search.Rule is HogSearchRule hog ? hog.Targets[0].Object : ((GuidanceSearchRule)search.Rule).Target);
        }
        return Hand.Wait(() => cat.Unit.CurrentMinigame != game, seconds: 30);
    }
}
