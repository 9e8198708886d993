using Game.App.Scenarios.Actors;
using Moxa.Engine;

namespace ClientTests;

/// <summary>The hired actors that never appear in the main story. If any other never appears, its name is misspelt.</summary>
public static class HiredNames
{
    public static string[] InVain { get; } =
    [
        // The buttons are a copy, named "..._Instance". So the story never leads to paying for a faster construction.
        "BuildingActionButtonsPopup", "BuildingActionButtonsPopup/FinishButton",
        // These come only to a player who looks at a running construction, or who digs up a whole board.
        "BuildingUpgradePopup/FinishBTN", "ThWinPopup",
    ];

    public static string[] OfWish { get; } = ["FindItemPopup", "PickWarehousePopup"];

    public static string[] OfSideStories { get; } =
    [
        "BubblePopup_UIBubbleIconCat", "MinigameSearchPopup", "MinigameSearchPopup/GuidanceCatBubble", "GuidanceSearchRule#target",
        "BubblePopup_Thing", .. OfWish,
        "HudPanel/ArchDangeBTN", "ThSelectTeamPopup/CatOfWeek", "ThSelectTeamPopup/CatOfWeek/TokenImage",
        "ThSelectTeamPopup/EnergyCurrent", "ThSelectTeamPopup/ChestItem",
    ];

    /// <returns>A set that collects all names that are published from now on.</returns>
    public static HashSet<string> Watch(TestTown town)
    {
        var published = new HashSet<string>();
        town.World.On(Stage.FrameEnd, () => published.UnionWith(ScenarioActor.ActorNames.Where(ScenarioActor.Context!.IsPresent)));
        return published;
    }

    public static void AssertPublished(IEnumerable<string> names, HashSet<string> published) =>
        Assert.True(published.IsSupersetOf(names), $"Never published:\n{string.Join('\n', names.Except(published))}");
}
