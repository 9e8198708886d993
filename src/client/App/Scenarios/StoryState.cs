using Game.Managers;
using Game.UI.CatsUi;
using Shared.GameArea;
using Shared.GameArea.Area;
using Shared.GameArea.Buildings;
using Shared.GameArea.Cats;

namespace Game.App.Scenarios;

/// <summary>
/// What the scripts read from the game's state. They can't tell from the actors what the player has done: after a start, actors appear
/// late, and the preview of a building is an actor with the same name as the building.
/// </summary>
public static class StoryState
{
    /// <summary>Whether no hunt and no dungeon is running, so that objects in the town can be highlighted.</summary>
    public static bool IsInTown() => GameManager.Instance.TreasureHuntingGame.DataProvider.Cats.Count == 0;

    /// <summary>
    /// Whether the player is in the town, no popup is open or opening, and the popup queue isn't paused, as it is while rewards fly to the
    /// HUD.
    /// </summary>
    public static bool IsTownUncovered() => IsInTown() && GameManager.Instance.UI is
    {
        IsAreaAvailable: true, IsPopupQueuePaused: false, IsPopupQueuePausedUntil: false, Queue.CurrentPromise: null,
    };

    /// <summary>Like <see cref="IsTownUncovered"/>, and no popup is about to open, from the queue or for a new level.</summary>
    public static bool CanTalkInTown() => IsTownUncovered() && !GameManager.Instance.UI.Queue.HasNext && !Area.CanLevelUp();

    /// <summary>
    /// Whether some cat has enough energy for a hunt. If not, a highlight on the portal would block the player for an hour.
    /// </summary>
    public static bool CanHunt()
    {
        for (var i = 0; i < Area.Cats.Count; i++)
            if (Area.Cats[i].Energy is var energy && energy.Value * 4 >= energy.Total) return true;
        return false;
    }

    public static int HuntsWon => Area.TreasureHunting.GamesPlayed;
    public static bool HasGift => Area.Area.AreaRewards.Count > 0;

    /// <summary>The model name of the cat whose card is open.</summary>
    public static string? CatOnCard => GameManager.Instance.UI.FindOpenedPopup<CatViewPopup>()?.Content.Model?.Name;

    /// <summary>Whether the cat has been summoned, and its card is completely open.</summary>
    public static bool CanSpeakOnCard(string cat) =>
        GameManager.Instance.UI.FindOpenedPopup<CatViewPopup>() is { IsOpened: true, Content.Cat: { } shown } && shown.Data.Name == cat;

    private static GameAreaState Area => GameManager.GameArea;

    public static bool IsDarknessLifted(int darkness) => FindExpansion(darkness) is not { IsUnlocked: false };

    public static CatData CatModel(string name) => Area.Config.Cats.First(cat => cat.Name == name);

    public static bool HasCat(string name) => FindCat(name) is not null;

    public static Cat? FindCat(string name)
    {
        for (var i = 0; i < Area.Cats.Count; i++)
            if (Area.Cats[i].Data.Name == name) return Area.Cats[i];
        return null;
    }

    public static bool IsDigging(string cat)
    {
        var team = GameManager.Instance.TreasureHuntingGame.DataProvider.Cats;
        for (var i = 0; i < team.Count; i++)
            if (team[i].Data.Name == cat) return true;
        return false;
    }

    /// <summary>How often a mark was set.</summary>
    public static int TimesMarked(string mark)
    {
        var marks = Area.View.Marks;
        for (var i = 0; i < marks.Count; i++)
            if (marks[i].Name == mark) return marks[i].Count;
        return 0;
    }

    /// <summary>Whether the building has been bought, or its ruin is being restored. Also true for a finished building.</summary>
    public static bool IsBegun(string building) => Find(building)?.State is { IsRuins: false } or { IsUnderConstruction: true };
    public static bool IsReadyToOpen(string building) => Find(building) is { State.IsConstructionCompleted: true };
    public static bool IsBuilt(string building) => Find(building) is { State: { IsRuins: false, IsUnderConstruction: false } };

    /// <summary>
    /// Whether the player can buy or restore the building now. If not, a highlight on it would only block all other clicks.
    /// </summary>
    public static bool CanBegin(string building)
    {
        var level = Find(building) is { } ruin
            ? ruin.State.NextUpgrade
            : Area.Config.Buildings.First(item => item.Name == building).InitialState;
        return IsInTown() && level is not null && Area.CheckRequirements(level.Requirements, level.Price);
    }

    // Called in every frame by the conditions of scripts, so it avoids the allocations of LINQ.
    private static Building? Find(string name)
    {
        var views = GameManager.Instance.GameAreaObject.Buildings;
        for (var i = 0; i < views.Count; i++)
            if (views[i].Item.Name == name) return views[i].Unit;
        return null;
    }

    private static Expansion? FindExpansion(int unitId)
    {
        var expansions = Area.ExpansionManager.Expansions;
        for (var i = 0; i < expansions.Count; i++)
            if (expansions[i].Id == unitId) return expansions[i];
        return null;
    }
}
