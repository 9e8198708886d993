/*
 * Pairs a cat with a scenario and the bubble that offers it. The session's constructor asks the
 * cat to show that bubble, so creating a session already has a visible effect. Searches take two
 * steps: a selector picks the target and wraps it in a rule, then CreateSearchSession puts the
 * rule into a scenario. A selector that finds nothing returns null, which passes through to
 * MinigameObject, and no session starts.
 */
using Game.Assets;
using Game.Gameboard.Cats;
using Game.UI.Bubbles;
using Shared.GameArea;
using Shared.GameArea.Cats.Minigame;
using Shared.GameArea.Items;
using Shared.Utilities;
using Util;
using static Game.UI.Minigames.MinigameSearchPopup;

namespace Game.Gameboard.Minigames;

/// <summary>Makes the session for each kind of mini-game. Returns null if the cat finds nothing to ask for.</summary>
public static class MinigameFactory
{
    public static MinigameSession CreateCareSession(CatObject cat)
    {
        var icon = Luck.Dice.Next(2) == 0 ? BubblePopup.Icon.CareFirst : BubblePopup.Icon.CareSecond;
        return new(cat, new MinigameCareScenario(cat), Talk(icon));
    }

    public static MinigameSession CreateDiggingSession(CatObject cat) =>
        new(cat, new MinigameDiggingScenario(cat), Talk(BubblePopup.Icon.Digging));

    public static MinigameSession? CreatePickSession(CatObject cat, MinigameDataPick data)
    {
        var gameArea = cat.Unit.GameArea;
        // Only loyalty items that are of type Item are offered to the selection. The wish is then
        // for exactly one piece.
        if (data.SelectItem(gameArea, gameArea.Config.LoyaltyItems.OfType<Item>()) is not { } item) return null;
        return new(cat, new MinigamePickScenario(cat, new(item, 1)), new(item.Icon.Load(), BubblePopup.Mode.Talk));
    }

    public static MinigameSession? CreateGuidanceSession(CatObject cat, MinigameDataGuidanceCat data) =>
        CreateSearchSession(cat, SelectGuidanceCatTarget(cat, data.Difficulty));

    public static MinigameSession? CreateGuidanceSession(CatObject cat, MinigameDataGuidanceBuilding data) =>
        CreateSearchSession(cat, SelectGuidanceBuildingTarget(cat, data.Difficulty));

    public static MinigameSession? CreateHogSession(CatObject cat, MinigameDataHog data) =>
        CreateSearchSession(cat, CreateHogTargets(cat, data.Cardinality));

    /// <param name="level">If above 0, the target may also be a cat that isn't visible, because it is at home or on a hunt.</param>
    public static GuidanceSearchRule? SelectGuidanceCatTarget(CatObject cat, int level) =>
        cat.Area.Cats.RandomOrDefault(other => other != cat && (level > 0 || other.Object.ActiveSelf)) is { } target
            ? new(target.Object, BubblePopup.Icon.GuidanceCat, CreateGuidanceCatContent(target, cat.Unit.Data.Name))
            : null;

    /// <param name="difficulty">If above 0, the target may also be a building under the darkness.</param>
    public static GuidanceSearchRule? SelectGuidanceBuildingTarget(CatObject cat, int difficulty)
    {
        // Ruins and decorations are ruled out at any difficulty; a blocked building is ruled out
        // only at 0 or below. The pattern also rejects a building without a unit, and
        // CreateGuidanceBuildingContent relies on that when it reads Unit.
        var target = cat.Area.Buildings.RandomOrDefault(building =>
            building.Unit is { State.IsRuins: false, Item.ItemCategory: not ItemCategory.Decoration } unit
            && (difficulty > 0 || !unit.IsBlocked));
        if (target is null) return null;
        return new(target.Object, BubblePopup.Icon.GuidanceBuilding, CreateGuidanceBuildingContent(target, cat.Unit.Data.Name));
    }

    /// <param name="count">The maximum number of lost things. There may be fewer places for them.</param>
    public static HogSearchRule? CreateHogTargets(CatObject cat, int count)
    {
        // Choose the item before adding points: the rule's Dispose destroys the points, so
        // returning after adding them would leave them without an owner.
        if (cat.Unit.GameArea.SelectRandomItem(ItemCategory.Things, preferableItems: null) is not { } item) return null;
        var name = cat.Unit.Data.Name;
        var points = cat.Area.AddRandomAreaPoints(name + "HogPoint_", count);
        // The popup gets the number of points found, not the number asked for: with a count of 5
        // and room for 3, it says 3, which matches the items that the rule puts out. An empty list
        // must not reach the rule, whose Show averages the positions and would throw.
        return points.Count == 0 ? null : new(cat.Area, points, CreateHogContent(item, points.Count, name));
    }

    /// <summary>
    /// The cat's name becomes part of the text key, as in "mg.{catName}.hog_2". The last number is
    /// drawn anew on each call, so two calls for one cat can give different lines.
    /// </summary>
    public static Content CreateHogContent(Item item, int targetsCount, string catName) =>
        new(Content.PopupType.Hog, item, item.Icon, MinigameText.GetText(MinigameText.Type.Hog, catName), item.TitleID, targetsCount);

    public static Content CreateGuidanceCatContent(CatObject target, string catName) =>
        new(Content.PopupType.Cat, Item: null, target.Unit.Data.Icon, MinigameText.GetText(MinigameText.Type.GuidanceCat, catName),
            target.Unit.Data.TitleID, TargetsCount: 1);

    public static Content CreateGuidanceBuildingContent(BuildingObject building, string catName) =>
        new(Content.PopupType.Building, Item: null, building.Unit!.GetPicture(), MinigameText.GetText(MinigameText.Type.GuidanceBuilding, catName),
            building.Item.TitleID, TargetsCount: 1);

    /// <summary>
    /// The last argument is true only for a rule with the GuidanceCat icon. It makes the session
    /// publish the asking cat's title in SenderIdSlot, so giving another rule this icon would fill
    /// that slot too.
    /// </summary>
    private static MinigameSession? CreateSearchSession(CatObject cat, IMinigameSearchRule? rule) => rule is null
        ? null
        : new(cat, new MinigameSearchScenario(cat, rule), Talk(rule.BubbleIcon), rule.BubbleIcon == BubblePopup.Icon.GuidanceCat);

    private static BubblePopup.Options Talk(BubblePopup.Icon icon) => new(icon, BubblePopup.Mode.Talk);
}
