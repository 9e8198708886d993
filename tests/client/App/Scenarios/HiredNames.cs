using Game.App.Scenarios.Actors;
using Moxa.Engine;

namespace ClientTests;

/// <summary>
/// The names of scenario actors that needn't appear in the main story. Every other name has to appear there, or it is probably misspelt.
/// </summary>
public static class HiredNames
{
    public static string[] InVain { get; } =
    [
        // The story never finds these, because the open popup is a copy named "..._Instance". So it never highlights the button that
        // pays for a faster construction.
        "BuildingActionButtonsPopup", "BuildingActionButtonsPopup/FinishButton",
        // These appear only if the player looks at a running construction, or digs up a whole board.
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

    /// <returns>A set to which each frame adds the names of the actors that scenarios can find at that time.</returns>
    public static HashSet<string> Watch(TestTown town)
    {
        var published = new HashSet<string>();
        town.World.On(Stage.FrameEnd, () => published.UnionWith(ScenarioActor.ActorNames.Where(ScenarioActor.Context!.IsPresent)));
        return published;
    }

    public static void AssertPublished(IEnumerable<string> names, HashSet<string> published) =>
        Assert.True(published.IsSupersetOf(names), $"Never published:\n{string.Join('\n', names.Except(published))}");
}
