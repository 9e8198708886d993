using Game.Gameboard.Cats;
using Game.Managers;
using Game.UI.Bubbles;
using Moxa.Engine;
using Shared.Assets;
using Shared.GameArea.Cats;
using Shared.GameArea.Cats.Minigame;
using Shared.Utilities;
using Util;

namespace Game.Gameboard.Minigames;

/// <summary>
/// Decides when a cat asks for a mini-game, and for which. While a search is played, the scheduler gets all clicks on the town.
/// </summary>
public sealed class MinigameScheduler(GameManager game) : ManagerBase
{
    /// <summary>When the next game may start, in seconds since the program's start: the computer's clock can be set back.</summary>
    private double _nextTime;
    private bool _areGamesRestored;
    private MinigameSearchScenario? _minigameSearch;

    public bool IsSearching => _minigameSearch is not null;

    public void RegisterSearchSession(MinigameSearchScenario search)
    {
        _minigameSearch = search;
        game.UI.EnterCinemaMode();
    }

    /// <returns>Whether this search was being played. A search of another cat isn't ended.</returns>
    public bool TerminateSearchSession(MinigameSearchScenario search)
    {
        if (_minigameSearch != search) return false;
        _minigameSearch = null;
        game.UI.ExitCinemaMode();
        return true;
    }

    /// <returns>Whether a search has taken the click, so that the object doesn't get it.</returns>
    public bool CheckDisabledWithSearch(SceneObject target)
    {
        if (_minigameSearch is null) return false;
        if (_minigameSearch.Check(target).Fail) FlyingTextPopup.OpenPopup(TextParams.Format("mg.guidance.miss"));
        return true;
    }

    protected override void OnFrameUpdate()
    {
        // GameAreaObject is null until all cats and buildings of the town have been created.
        if (game.GameAreaObject is not { IsAlive: true } town) return;
        if (!_areGamesRestored)
        {
            _areGamesRestored = true;
            foreach (var cat in town.Cats) cat.MinigameObject.TryEnableMinigame();
        }
        if (game.World.Clock.RealTime > _nextTime && town.GameArea.Minigames.IsReadyToStart() && FindLoneliestCat(town) is { } chosen)
            StartRandomGame(chosen);
    }

    private void StartRandomGame(CatObject cat)
    {
        var gameArea = cat.Unit.GameArea;
        _nextTime = game.World.Clock.RealTime + gameArea.Config.FeaturesConfig.GenerateMinigameCooldown;
        var drawn = gameArea.Minigames.GetAvailable(cat.Unit).RandomWeightedOrDefault(entry => entry.Weight, Luck.Dice.Next());
        if (drawn is null) return;
        game.StateProcessor.Update(new Minigame.Start(cat.Unit, drawn.Minigame));
        cat.MinigameObject.TryEnableMinigame();
    }

    /// <summary>Of the available cats, the one with the lowest relation to the player.</summary>
    private static CatObject? FindLoneliestCat(GameAreaObject town)
    {
        CatObject? chosen = null;
        foreach (var cat in town.Cats)
            if (IsAvailable(cat) && (chosen is null || RankOf(cat.Unit).CompareTo(RankOf(chosen.Unit)) < 0)) chosen = cat;
        return chosen;
    }

    private static (long Relation, int Priority, long Id) RankOf(Cat cat) => (cat.PlayerRelation.Value, cat.Priority, cat.Id);

    private static bool IsAvailable(CatObject cat) =>
        cat is { IsWaitingForAds: false, Unit: { Activity: CatActivity.AI, CurrentMinigame: null } unit }
        && unit.GameArea.Minigames.GetAvailable(unit).Any();
}
