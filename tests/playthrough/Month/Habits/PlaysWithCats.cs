using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.UI.Minigames;
using Shared.GameArea.Cats.Minigame;

namespace PlaythroughTests.Habits;

/// <summary>Clicks on a cat's bubble, and finds what the cat is looking for.</summary>
public sealed class PlaysWithCats(ClickingPlayer player) : Habit(player)
{
    /// <summary>
    /// How many seconds a game may take. Before a cat digs, it wakes up and runs home, and a cat that the player has to find may rest
    /// behind a house.
    /// </summary>
    private const double Patience = 180;

    public override Errand? Choose() => Town.View.Cats.FirstOrDefault(IsAsking) is { } cat
        ? new($"play {cat.Unit.CurrentMinigame!.Data.Name}", () => Play(cat))
        : null;

    private bool IsAsking(CatObject cat) =>
        cat is { IsAdsIndicatorVisible: false, MinigameObject.Session: { } session } && Town.BubbleOf(cat) is not null
        && (session.Scenario is not MinigamePickScenario wish || Area.Inventory.GetItemAmount(wish.Item.Item!).Amount > 0);

    private bool Play(CatObject cat)
    {
        var (game, scenario) = (cat.Unit.CurrentMinigame!, cat.MinigameObject.Session!.Scenario);
        var won = Town.RecordCommands<Minigame.Finish>();
        if (!ClickBubble(cat) || !Hand.Wait(() => IsOver() || Town.BubbleOf(cat) is null, seconds: 1, "start")) return false;
        if (scenario is MinigameSearchScenario && !Hand.Wait(() => Town.Shown<MinigameSearchPopup>() is { IsOpened: true }))
            return false;
        Hand.Wait(() =>
        {
            if (Town.Game.Minigames.IsSearching && scenario is MinigameSearchScenario { Rule: var rule })
                Hand.Click(rule is HogSearchRule hog ? hog.Targets[0].Object : ((GuidanceSearchRule)rule).Target);
            return IsOver();
        }, Patience, "end");
        return won.Exists(finish => finish.Minigame == game);

        bool IsOver() => cat.Unit.CurrentMinigame != game;
    }
}
