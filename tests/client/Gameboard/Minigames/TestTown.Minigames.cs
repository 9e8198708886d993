using System.Numerics;
using Game.Gameboard;
using Game.Gameboard.Cats;
using Game.Gameboard.Minigames;
using Game.UI;
using Game.UI.Bubbles;
using Game.UI.Minigames;
using Game.Utility;
using Shared.GameArea.Cats.Minigame;

namespace ClientTests;

public sealed partial class TestTown
{
    /// <summary>Lets a cat ask for the game of this name, whatever the scheduler would choose.</summary>
    /// <param name="cat">If null, a cat is chosen that is outdoors and has neither a game nor an ad.</param>
    public CatObject AskForMinigame(string name, CatObject? cat = null)
    {
        cat ??= View.Cats.First(free => free is { IsAtHome: false, IsWaitingForAds: false, Unit.CurrentMinigame: null });
        Do(new Minigame.Start(cat.Unit, cat.Unit.Data.Minigames.First(entry => entry.Minigame.Name == name).Minigame));
        cat.MinigameObject.TryEnableMinigame();
        return cat;
    }

    public List<GamePopup> PopupsOver(CatObject cat) =>
        [.. Game.UI[UIManager.Layers.World].OpenPopups.OfType<GamePopup>().Where(popup => popup.Target == cat.Transform)];

    public BubblePopup? BubbleOf(CatObject cat) => PopupsOver(cat).OfType<BubblePopup>().SingleOrDefault();

    /// <summary>Follows the cat, and clicks its bubble as soon as nothing covers the bubble.</summary>
    public void ClickBubble(CatObject cat)
    {
        LookAt(cat.Transform.Position);
        Game.Cameras.FollowTarget(cat.Transform);
        // Wait until nothing has covered the bubble for a moment: everything moves, and the bubble first grows out of the cat's head.
        var freeFrames = 0;
        PlayUntil(() => (freeFrames = BubbleOf(cat) is { } bubble && IsFree(bubble) ? freeFrames + 1 : 0) > 15, seconds: 600);
        ClickPixel(BubbleOf(cat)!.Rect.GetCenterOfRectTransformInScreenSpace());

        bool IsFree(BubblePopup bubble) => ((Vector2[])[new(-20, 0), new(20, 0), new(0, -10), new(0, 20)]).All(offset =>
            World.Pointers.HitTest(bubble.Rect.GetCenterOfRectTransformInScreenSpace() + offset).Object?.InParents<Popup>() == bubble);
    }

    /// <summary>Plays a cat's game from its bubble to its end.</summary>
    public void PlayMinigame(CatObject cat)
    {
        var (game, scenario) = (cat.Unit.CurrentMinigame, cat.MinigameObject.Session!.Scenario);
        ClickBubble(cat);
        if (scenario is MinigameSearchScenario search)
        {
            UntilShown<MinigameSearchPopup>();
            Run(seconds: 0.7);
            if (search.Rule is HogSearchRule hog) foreach (var lost in hog.Targets.ToList()) ClickInTown(lost.Object);
            else ClickInTown(((GuidanceSearchRule)search.Rule).Target);
        }
        PlayUntil(() => cat.Unit.CurrentMinigame != game && Shown<MinigameSearchPopup>() is null && Shown<PickWarehousePopup>() is null);
    }
}
